#!/usr/bin/perl
# check-layers.pl PROJECT: names every include that looks upwards. A folder of the framework sees those that its
# target NEEDS, and what these need; a floor of the Windows calls sees the ones below. CMake itself doesn't mind:
# headers need no linking. Only platform/ and host/ know the machine: it also names what the plug-ins take from it. And
# it names folders without a target, whose classes would be missing, and whose tests would never run.
use strict;
use warnings;
use File::Glob ':bsd_glob'; # a space in the path doesn't end it

my $project = shift // die "Usage: check-layers.pl PROJECT\n";
my (%target, %needs, @wrong, @native, @forgotten);

sub read_text { local (@ARGV, $/) = shift; return scalar <> }

sub includes {
    my $folder = shift;
    my @found;
    for my $file (glob "$folder/*.{h,cpp}") {
        push @found, map { [$file, $_] } read_text($file) =~ /^\s*#include "([^"]+)"/mg;
    }
    return @found;
}

sub below {
    my ($name, $seen) = @_;
    below($_, $seen) for grep { !$seen->{$_}++ } @{$needs{$name} // []};
    return $seen;
}

# The folders below ROOT with such files that TARGETS doesn't name.
sub forgotten {
    my ($root, $files, $targets) = @_;
    open my $find, '-|', 'find', "$project/$root", '-name', $files, '-printf', '%P\n' or die "find: $!\n";
    my %folders = map { m{(.+)/} ? ($1 => 1) : () } <$find>;
    return map { "$root/$_" } grep { !$targets->{$_} } sort keys %folders;
}

my $targets = read_text("$project/Source/CMakeLists.txt");
while ($targets =~ /tessel_objects\((\w+)\s+\$\{korvo\}\/([^\s)]+)([^)]*)\)/g) {
    my ($name, $folder, $rest) = ($1, $2, $3);
    $target{$folder} = $name;
    $needs{$name} = [$rest =~ /NEEDS\s+([\w\s]+)/ ? split ' ', $1 : ()];
}
die "There are no targets in Source/CMakeLists.txt\n" unless %target;
my %tested = map { $_ => 1 } read_text("$project/tests/CMakeLists.txt") =~ /^tessel_test\(([^\s)]+)/mg;
push @forgotten, forgotten('Source/Common/Korvo', '*.cpp', \%target), forgotten('tests', '*Test.cpp', \%tested);
for my $folder (sort keys %target) {
    my $allowed = below($target{$folder}, {$target{$folder} => 1});
    for (includes("$project/Source/Common/Korvo/$folder")) {
        my ($file, $included) = @$_;
        my $other = $included =~ m{^Korvo/(.+)/[^/]+$} ? $target{$1} : undef;
        push @wrong, "$file: $included" unless defined $other && $allowed->{$other};
    }
}

my @floors = qw(system drawing windowing controls dialogs);
for my $floor (0 .. $#floors) {
    my $above = join '|', @floors[$floor + 1 .. $#floors];
    for (includes("$project/platform/windows/$floors[$floor]")) {
        my ($file, $included) = @$_;
        # The first window brings up the controls' classes, as in Windows.
        next if "$file $included" =~ m{/windowlife\.cpp controls/controls\.h$};
        push @wrong, "$file: $included" if $above && $included =~ m{^(?:$above)/};
    }
}

# Beside the standard library: what platform/windows offers, the libraries that Windows has too, and the processor's
# vectors. The standard headers declare some of the machine's functions as well.
my $libraries = qr{^(?:GL/glu?|png|tinyxml|xercesc/.*|[ix]mmintrin)\.h(?:pp)?$};
my $functions = qr{(?:pthread|sem|sched|epoll|egl|glX)_?\w+|dl(?:addr1?|close|open|sym)|(?:new|use|free|dup)locale
    |[a-z]\w*_l|strn?casecmp|fileno|f?sync|[fl]?stat|sigaction|u?sleep|nanosleep|mmap|getpid|getauxval|syscall}x;
my @folders = (map("$project/Source/Common/Korvo/$_", sort keys %target), "$project/mixer", "$project/hostadapter");
for my $file (map glob("$_/*.{h,cpp}"), @folders) {
    my $text = read_text($file);
    for my $header ($text =~ /^\s*#\s*include <([^>]+)>/mg) {
        next if $header =~ /^\w+$/ || $header =~ $libraries;
        next if -e "$project/platform/windows/$header" && $header !~ /^(?:desktop|gdihandles|windowdc)\.h$/;
        push @native, "$file: <$header>";
    }
    push @native, "$file: $_" for $text =~ m{(?<![\w.>])(?<!std::)($functions)\(}g, $text =~ m{"(/(?:proc|dev|etc)/)}g;
}

print "$_ looks upwards\n" for @wrong;
print "$_ isn't for plug-ins, which know the machine only through platform/\n" for @native;
print "$_ has no target yet: see the CMakeLists.txt above it\n" for @forgotten;
exit(@wrong || @native || @forgotten ? 1 : 0);
