#!/usr/bin/perl
# Draws the pictures of the factory skins into data/common/Skins/img, and those of the examples beside them. They are
# committed: only who changes them needs this, and Debian's librsvg2-bin.
#
#     perl scripts/make-skin-pictures.pl [REGEX]      only the pictures whose name matches
#
# Every picture is drawn at four times its size and scaled down. What a picture shows in another state stands in a
# file beside it, which skins find by its name: knob.png, knob_hover.png, knob_disabled.png.
use strict;
use warnings;
use Compress::Zlib qw(compress crc32);
use FindBin;
use File::Temp qw(tempdir);
use List::Util qw(min max);

my $only = shift // '';
my $folder = "$FindBin::Bin/../data/common/Skins/img";
my $work = tempdir(CLEANUP => 1);
$ENV{FONTCONFIG_FILE} = "$FindBin::Bin/../data/fonts/fonts.conf";

# ---- colours

my %c = (
    window => '#15171c', strip => '#1d2027', raised => '#272b34', line => '#343a45', well => '#101216',
    text => '#c8ced8', quiet => '#98a1b0', strong => '#eef1f6', dark => '#14161a', accent => '#ffb454',
    mute => '#ee7b69', solo => '#e9c455', track => '#393f4b',
);
my @bands = ('#e8705f', '#e99a4b', '#d9c04f', '#7fbf6a', '#4fb7a6', '#5b9bd8', '#9a7fd6');

# ---- drawing

sub write_file {
    my ($path, $text) = @_;
    open my $file, '>:raw', $path or die "$path: $!\n";
    print $file $text;
    close $file;
}

sub picture {
    my ($name, $width, $height, $shapes) = @_;
    return if $only && $name !~ /$only/;
    my $scale = min(4, int(32767 / $height)); # what librsvg can draw
    my $svg = sub {
        my ($scaled, $content) = @_;
        return sprintf '<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink"'
            . ' width="%d" height="%d" viewBox="0 0 %d %d">%s</svg>',
            $width * $scaled, $height * $scaled, $width, $height, $content;
    };
    my ($large, $small) = ("$work/large.png", "$work/small.svg");
    write_file("$work/large.svg", $svg->($scale, $shapes));
    system('rsvg-convert', '--unlimited', '-o', $large, "$work/large.svg") == 0 or die "$name wasn't drawn\n";
    write_file($small, $svg->(1, qq(<image width="$width" height="$height" xlink:href="large.png"/>)));
    system('rsvg-convert', '--unlimited', '-o', "$folder/$name.png", $small) == 0 or die "$name wasn't scaled\n";
    print "$name $width x $height\n";
}

sub rect {
    my ($x, $y, $width, $height, $radius, $fill, $more) = @_;
    return sprintf '<rect x="%s" y="%s" width="%s" height="%s" rx="%s" fill="%s" %s/>',
        $x, $y, $width, $height, $radius, $fill, $more // '';
}

# A box with an outline of one pixel inside the area.
sub box {
    my ($x, $y, $width, $height, $radius, $fill, $line) = @_;
    return rect($x + .5, $y + .5, $width - 1, $height - 1, $radius, $fill, qq(stroke="$line"));
}

sub text {
    my ($x, $y, $size, $color, $text, %more) = @_;
    return sprintf '<text x="%s" y="%s" font-family="Inter" font-size="%s" font-weight="%s" fill="%s"'
        . ' text-anchor="%s">%s</text>',
        $x, $y, $size, $more{weight} // 500, $color, $more{anchor} // 'middle', $text;
}

# What of a picture can be taken hold of: all, also where it is transparent. One bit for each pixel, since skins with
# large pictures take longer to load.
sub solid {
    my ($name, $width, $height) = @_;
    return if $only && "${name}_mouse_mask" !~ /$only/;
    my $chunk = sub { my $content = join '', @_; pack('N', length($content) - 4) . $content . pack('N', crc32($content)) };
    write_file("$folder/${name}_mouse_mask.png", "\x89PNG\r\n\x1a\n"
        . $chunk->('IHDR', pack('NNC5', $width, $height, 1, 0, 0, 0, 0))
        . $chunk->('IDAT', compress(("\0" . "\xFF" x (($width + 7) / 8)) x $height, 9)) . $chunk->('IEND'));
}

sub moved {
    my ($x, $y, $shapes) = @_;
    return qq(<g transform="translate($x $y)">$shapes</g>);
}

sub mix { # of two colours
    my ($from, $to, $part) = @_;
    my @from = map { hex } $from =~ /(\w\w)/g;
    my @to = map { hex } $to =~ /(\w\w)/g;
    return sprintf '#%02x%02x%02x', map { $from[$_] + ($to[$_] - $from[$_]) * $part + .5 } 0 .. 2;
}

# ---- buttons: every state of one frame, or of two, off above on

my %states = (
    '' => {}, _hover => {light => .10}, _pushed => {light => -.35}, _disabled => {opacity => .4},
);

sub button {
    my ($name, $width, $height, @frames) = @_; # each frame: text, its colour, fill, line
    while (my ($suffix, $state) = each %states) {
        my ($shapes, $y) = ('', 0);
        for my $frame (@frames) {
            my ($label, $color, $fill, $line) = @$frame;
            my $light = $state->{light} // 0;
            my $toward = $light > 0 ? '#dfe9ff' : '#000000';
            my $shape = box(0, 0, $width, $height, 3.5, mix($fill, $toward, abs $light), mix($line, $toward, abs $light))
                . ($label =~ /^</ ? $label
                    : text($width / 2, $height / 2 + 3.8, 10.5, $light > 0 && $color ne $c{dark} ? mix($color, '#ffffff', .3) : $color, $label, weight => 600));
            $shapes .= moved(0, $y, sprintf '<g opacity="%s">%s</g>', $state->{opacity} // 1, $shape);
            $y += $height;
        }
        picture("$name$suffix", $width, $y, $shapes);
    }
}

sub off { return [$_[0], $_[1] // '#aeb6c4', $c{raised}, $c{line}] }
sub on { return [$_[0], $c{dark}, $_[1], mix($_[1], '#ffffff', .25)] }

button('mute', 30, 20, off('M'), on('M', $c{mute}));
button('solo', 30, 20, off('S'), on('S', $c{solo}));
button('bypass_band', 30, 20, off('Byp'), on('Byp', $c{accent}));
button('mute_channel', 30, 18, off('M'), on('M', $c{mute}));
button('undo', 52, 22, off('Undo', $c{text}));
button('redo', 52, 22, off('Redo', $c{text}));
button('menu', 56, 22, off('Menu', $c{text}));
button('analysis', 68, 22, off('Analysis'), ['Analysis', $c{accent}, $c{raised}, $c{line}]);
button('bypass', 62, 22, off('Bypass'), on('Bypass', $c{accent}));
button('midside', 42, 22, off('M / S'), ['M / S', $c{accent}, $c{raised}, $c{line}]);

# ---- the number of bands: a slider over seven places; the digits lie above it

my $pitch = 24; # from digit to digit
my ($place, $height) = (22, 22);
my $places = 6 * $pitch + $place;
for my $state ('', '_hover') {
    my $fill = $state ? mix($c{raised}, '#ffffff', .07) : $c{raised};
    picture("bands$state", $places, $height,
        join '', map { box($_ * $pitch, 0, $place, $height, 3.5, $fill, $c{line}) } 0 .. 6);
}
solid('bands', $places, $height);
picture('bands_thumb', $place, $height, box(0, 0, $place, $height, 3.5, '#4a5363', '#6b768a'));
picture('bands_digits', $places, 7 * $height, join '', map {
    my $frame = $_;
    map {
        text($_ * $pitch + $place / 2, $frame * $height + 15, 11, $_ == $frame ? '#ffffff' : '#aeb6c4', $_ + 1,
            weight => $_ == $frame ? 700 : 500)
    } 0 .. 6
} 0 .. 6);

# ---- knobs: the strip hides the coloured ring below it except between the default and the value, so that one
# strip serves all colours

sub point {
    my ($center, $radius, $degrees) = @_; # clockwise from the top
    my $angle = $degrees * 3.14159265358979 / 180;
    return sprintf '%.3f %.3f', $center + $radius * sin($angle), $center - $radius * cos($angle);
}

sub arc {
    my ($center, $radius, $from, $to, $width, $color) = @_;
    return '' if $to - $from < .01;
    return sprintf '<path d="M%s A%s %s 0 %d 1 %s" fill="none" stroke="%s" stroke-width="%s"/>',
        point($center, $radius, $from), $radius, $radius, $to - $from > 180, point($center, $radius, $to), $color, $width;
}

# A disc that fades towards its edge. (Gradients between opacities differ with the versions of what librsvg draws with.)
sub shadow {
    my ($x, $y, $radius) = @_;
    my ($rings, $before) = (8, 1);
    return join '', map {
        my $seen = 1 - .55 * $_ / $rings; # of what lies below
        my $opacity = 1 - $seen / $before;
        $before = $seen;
        sprintf '<circle cx="%s" cy="%s" r="%s" opacity="%.4f"/>', $x, $y, $radius * (1 - .28 * ($_ - .5) / $rings), $opacity;
    } 1 .. $rings;
}

my $sweep = 135; # degrees to either side
my %knobs = (
    knob => {size => 62, frames => 97, ring => 28, width => 3.6, body => 21.5, pointer => [9.5, 18.5, 2.4]},
    dial => {size => 36, frames => 101, ring => 16, width => 2.6, body => 11.5, pointer => [4, 9.8, 2]},
);

sub knob {
    my ($name, $knob, $default) = @_; # the default's place, from 0 to 1
    my ($center, $ring, $width, $body) = ($knob->{size} / 2, @$knob{qw(ring width body)});
    # Nothing of the coloured ring shows while it is disabled, so one strip serves all defaults.
    for my $state ('', '_hover', $default == .5 ? '_disabled' : ()) {
        my $is_disabled = $state eq '_disabled';
        my ($tint, $light) = $is_disabled ? ($c{strip}, .6) : ('#cfe0ff', $state ? .12 : 0);
        my $track = mix($c{track}, $tint, $light);
        my $shapes = sprintf '<defs>'
            . '<linearGradient id="body" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="%s"/>'
            . '<stop offset="1" stop-color="%s"/></linearGradient>'
            . '<linearGradient id="rim" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#8b95a6"/>'
            . '<stop offset=".45" stop-color="#444b58"/><stop offset="1" stop-color="#20242b"/></linearGradient>'
            . '<g id="knob">%s'
            . '<circle cx="%s" cy="%s" r="%s" fill="url(#rim)"/><circle cx="%s" cy="%s" r="%s" fill="url(#body)"/></g></defs>',
            mix('#4a5261', $tint, $light), mix('#292d36', $tint, $light), shadow($center, $center + $body * .1, $body * 1.16),
            $center, $center, $body, $center, $center, $body - 1;
        for my $frame (0 .. $knob->{frames} - 1) {
            my $angle = ($frame / ($knob->{frames} - 1) * 2 - 1) * $sweep;
            my $start = ($default * 2 - 1) * $sweep;
            my $mark = 90 / $ring; # degrees: the default shows even when nothing is turned
            my ($from, $to) = (max(-$sweep, min($start - $mark, $angle)), min($sweep, max($start + $mark, $angle)));
            my ($inner, $outer, $thick) = @{$knob->{pointer}};
            my $one = join '', (map {
                my ($begin, $end) = @$_;
                arc($center, $ring, $begin - ($begin == -$sweep), $end + ($end == $sweep), $width + 1.5, $c{strip})
                    . arc($center, $ring, $begin, $end, $width, $track)
            } grep { $_->[1] - $_->[0] > .01 } $is_disabled ? [-$sweep, $sweep] : ([-$sweep, $from], [$to, $sweep])),
                '<use xlink:href="#knob"/>',
                sprintf '<path d="M%s L%s" stroke="%s" stroke-width="%s" stroke-linecap="round"/>',
                point($center, $inner, $angle), point($center, $outer, $angle),
                $is_disabled ? '#7c8594' : $state ? '#ffffff' : '#e6eaf1', $thick;
            $shapes .= moved(0, $frame * $knob->{size}, $one);
        }
        picture("$name$state", $knob->{size}, $knob->{size} * $knob->{frames}, $shapes);
    }
    solid($name, $knob->{size}, $knob->{size} * $knob->{frames});
}

knob('knob', $knobs{knob}, .5);
knob('dial', $knobs{dial}, .5);
knob('dial_left', $knobs{dial}, 0);
knob('dial_right', $knobs{dial}, 1);
for my $name (qw(knob dial)) {
    my $knob = $knobs{$name};
    my $number = 0;
    picture("${name}_ring" . $number++, $knob->{size}, $knob->{size},
        arc($knob->{size} / 2, $knob->{ring}, -$sweep, $sweep, $knob->{width}, $_)) for $c{strong}, @bands;
}

# ---- meters: a step of three pixels is 60 dB / steps; the hold line is a strip with one frame for each step

sub level_color {
    my ($db) = @_;
    return $db > -3 ? '#ef6a5b' : $db > -12 ? '#e6c14c' : '#58c08b';
}

sub meter {
    my ($name, $width, $steps) = @_;
    my $db = sub { ($_[0] - $steps) * 60 / $steps };
    my $led = sub { my ($step, $color) = @_; rect(0, ($steps - $step) * 3, $width, 2, 0, $color) };
    picture($name, $width, $steps * 3, join '', map { $led->($_, mix(level_color($db->($_)), '#262a32', .88)) } 1 .. $steps);
    picture("${name}_selected", $width, $steps * 3, join '', map { $led->($_, level_color($db->($_))) } 1 .. $steps);
    picture("${name}_hold", $width, $steps * 3 * ($steps + 1), join '',
        map { moved(0, $_ * $steps * 3, $led->($_, mix(level_color($db->($_)), '#ffffff', .45))) } 1 .. $steps);
}

meter('meter', 7, 50);
meter('meter_short', 7, 34);
meter('meter_output', 11, 60);
meter('meter_output_short', 7, 40);

# ---- numbers beside meters and faders, one every 12 dB: the first one's height, and the pixels from one to the next

sub decibels { return $_[0] > 0 ? "+$_[0]" : $_[0] < 0 ? '&#x2212;' . -$_[0] : 0 }

sub scale {
    my ($name, $height, $top, $pitch, $highest, $anchor) = @_;
    my $width = 21; # two of them between the numbers and what they stand beside
    picture($name, $width, $height, join '', map {
        my $db = $highest - 12 * $_;
        text($anchor eq 'end' ? $width - 2 : 2, $top + $_ * $pitch + 3.6, 10, $highest && !$db ? $c{strong} : $c{quiet},
            decibels($db), anchor => $anchor)
    } 0 .. 5);
}

scale('meter_scale', 192, 6, 36, 0, 'start');
scale('meter_scale_short', 132, 6, 24, 0, 'start');
scale('fader_scale', 199, 9.5, 36, 12, 'end');

# ---- the fader: from -48 to +12 dB, a mark every 6 dB

sub fader {
    my ($name, $length) = @_;
    my ($width, $margin) = (30, 9); # the margin leaves room for half the cap
    my $travel = $length - 2 * $margin - 1;
    my $marks = join '', map {
        my ($y, $zero) = ($margin + $travel * (12 - $_) / 60 + .5, $_ == 0);
        my $color = $zero ? '#c8ced8' : '#4d5563';
        map { rect($_, sprintf('%.0f', $y - .5), 5, 1, 0, $color) } 1, 24
    } map { $_ * 6 } -8 .. 2;
    picture($name, $width, $length, $marks . rect(13, $margin - 5, 4, $length - 2 * $margin + 10, 2, '#0c0e11')
        . rect(13.5, $margin - 4.5, 3, $length - 2 * $margin + 9, 1.5, 'none', 'stroke="#2b303a"'));
    solid($name, $width, $length);
}

fader('fader', 199);
fader('fader_short', 139);
for my $state ('', '_hover', '_disabled') {
    my $light = $state eq '_hover' ? .14 : 0;
    picture("fader_thumb$state", 26, 19, sprintf '<defs><linearGradient id="cap" x1="0" y1="0" x2="0" y2="1">'
        . '<stop offset="0" stop-color="%s"/><stop offset=".5" stop-color="%s"/><stop offset="1" stop-color="%s"/>'
        . '</linearGradient></defs><g opacity="%s">%s%s%s</g>',
        mix('#646e80', '#cfe0ff', $light), mix('#3a404c', '#cfe0ff', $light), mix('#2a2e37', '#cfe0ff', $light),
        $state eq '_disabled' ? .45 : 1,
        rect(1, 2, 24, 17, 4, '#000000', 'opacity=".35"'), rect(1.5, .5, 23, 17, 3.5, 'url(#cap)', 'stroke="#151820"'),
        rect(4, 8.25, 18, 1.5, .75, '#ffffff'));
}

# ---- strips, fields, lines

for my $height (322, 272) {
    my $name = $height == 322 ? 'strip' : 'strip_short';
    my $panel = sub {
        my ($width, $fill, $top) = @_;
        return rect(0, 0, $width, $height, 4, $top)
            . qq(<path d="M0 3H${width}V@{[$height - 4]}a4 4 0 0 1-4 4H4a4 4 0 0 1-4-4z" fill="$fill"/>);
    };
    picture("${name}0", 126, $height, $panel->(126, $c{strip}, $c{strong}));
    picture("$name" . ($_ + 1), 118, $height, $panel->(118, $c{strip}, $bands[$_])) for 0 .. $#bands;
    picture("${name}_empty", 118, $height, rect(0, 0, 118, $height, 4, '#191b21'));
}
my $arrow = '<path d="M83 9.5l3.5 3.5 3.5-3.5" fill="none" stroke="#98a1b0" stroke-width="1.4"/>';
for my $state ('', '_hover', '_pushed', '_disabled') {
    my $line = $state eq '_hover' ? '#5a6475' : $state eq '_pushed' ? $c{accent} : $c{line};
    my $field = box(0, 0, 98, 22, 3.5, '#121419', $line);
    $field = qq(<g opacity=".45">$field</g>) if $state eq '_disabled';
    picture("field$state", 98, 22, $field);
    picture("list$state", 98, 22, $field . $arrow);
}
picture('line', 98, 1, rect(0, 0, 98, 1, 0, '#2d323c'));
# In a field whose value isn't the default.
picture('changed' . ($_ + 1), 2, 12, rect(0, 0, 2, 12, 1, $bands[$_])) for 0 .. $#bands;
picture('over', 40, 15, rect(0, 0, 40, 15, 3, '#96291f'));
picture('logo', 18, 18, join '', map { rect(@$_) } [0, 0, 8.25, 8.25, 1.8, $bands[0]], [9.75, 0, 8.25, 8.25, 1.8, $bands[2]],
    [0, 9.75, 8.25, 8.25, 1.8, $bands[4]], [9.75, 9.75, 8.25, 8.25, 1.8, $bands[5]]);

# ---- the graph's scales: 20 Hz to 20 kHz over 1008 pixels, -24 to +24 dB over 237

my ($plot, $tall) = (1008, 237);
my $x = sub { log($_[0] / 20) / log(1000) * ($plot - 1) + .5 };
my $y = sub { (24 - $_[0]) / 48 * ($tall - 1) + .5 };
my $graph = rect(0, 0, $plot, $tall, 4, $c{well});
# In front of the spectrum, which fades downwards.
my $front = '<defs><linearGradient id="fade" x1="0" y1="0" x2="0" y2="1"><stop offset=".3" stop-color="#000"/>'
    . '<stop offset="1" stop-color="#fff"/></linearGradient><mask id="below">' . rect(0, 0, $plot, $tall, 0, 'url(#fade)')
    . '</mask></defs>' . rect(0, 0, $plot, $tall, 4, $c{well}, 'opacity=".82" mask="url(#below)"');
my $line = sub { my ($left, $top, $width, $height, $opacity) = @_; rect($left, $top, $width, $height, 0, '#b4c6e6', qq(opacity="$opacity")) };
for my $decade (10, 100, 1000, 10000) {
    for my $step (1 .. 9) {
        my $frequency = $decade * $step;
        next if $frequency <= 20 || $frequency >= 20000;
        $front .= $line->(int $x->($frequency), 0, 1, $tall, $step == 1 ? .16 : .06);
    }
}
for my $db (map { $_ * 6 } -3 .. 3) {
    my $row = int $y->($db);
    $front .= $line->(0, $row, $plot, 1, $db == 0 ? .25 : .075)
        . text(7, $row - 4, 10, '#aab3c1', decibels($db), anchor => 'start');
}
$front .= box(0, 0, $plot, $tall, 4, 'none', '#2f3540');
for my $label ([20, 'start'], [50], [100], [200], [500], [1000], [2000], [5000], [10000], [20000, 'end']) {
    my ($frequency, $anchor) = @$label;
    my $name = $frequency < 1000 ? $frequency : $frequency / 1000 . 'k';
    $name = $frequency == 20 ? '20 Hz' : '20 kHz' if $anchor;
    my $at = $frequency == 20 ? 1 : $frequency == 20000 ? $plot - 1 : $x->($frequency);
    $graph .= text($at, $tall + 14, 10.5, $c{quiet}, $name, anchor => $anchor // 'middle');
}
picture('graph', $plot, $tall + 18, $graph);
picture('graph_front', $plot, $tall, $front);
# The spectrum's own scale: each line is 12 dB.
picture('graph_levels', 30, $tall, join '', map {
    text(23, int($y->(18 - 6 * $_)) - 4, 10, '#6f84a6', decibels(-12 * $_), anchor => 'end')
} 0 .. 6);

# ---- for examples in the skin maker's book: a plain box, and a frame of nine parts

my $examples = '../Examples/img';
picture("$examples/box", 8, 8, rect(0, 0, 8, 8, 0, $bands[5]));
my %columns = (_left => 0, '' => 8, _right => 16);
my %rows = (_top => 0, '' => 8, _bottom => 16);
for my $row (sort keys %rows) {
    for my $column (sort keys %columns) {
        picture("$examples/frame" . ("$row$column" || '_center'), 8, 8,
            moved(-$columns{$column}, -$rows{$row}, box(0, 0, 24, 24, 6, $c{raised}, $c{line})));
    }
}

# ---- crossovers on the graph: a slider whose track doesn't show

picture('crossover', $plot, 1, rect(0, 0, $plot, 1, 0, '#ffffff', 'opacity="0"'));
for my $state ('', '_hover') {
    my ($color, $opacity) = $state ? ('#ffffff', .9) : ('#d3d9e3', .5);
    my $dashes = join '', map { rect(7, 18 + $_ * 6, 1, 3, 0, $color, qq(opacity="$opacity")) } 0 .. ($tall - 21) / 6;
    picture("crossover_thumb$state", 15, $tall, $dashes
        . qq(<path d="M2 1h11a1 1 0 0 1 1 1v9.5L7.5 17 1 11.5V2a1 1 0 0 1 1-1z" fill="$color" stroke="#15171c" stroke-width=".8"/>)
        . rect(5, 4, 1, 5, 0, '#5b6474') . rect(9, 4, 1, 5, 0, '#5b6474'));
}
picture('crossover_thumb_mouse_mask', 15, $tall, rect(0, 0, 15, $tall, 0, '#000000') . rect(0, 0, 15, 18, 0, '#ffffff')
    . rect(3, 18, 9, $tall - 18, 0, '#ffffff'));

# ---- the example "Halo": rings that are filled from their default to their value, and levels that rise on both sides
# of them

$folder = "$FindBin::Bin/../data/common/Skins/Examples/img";
for my $ring (['ring', 84, 34, 5, 0], ['ring_small', 48, 20, 4, 0], ['ring_small_left', 48, 20, 4, -$sweep],
    ['ring_small_right', 48, 20, 4, $sweep]) {
    my ($name, $size, $radius, $width, $default) = @$ring;
    for my $state ('', '_hover') {
        my ($center, $shapes) = ($size / 2, '');
        for my $frame (0 .. 96) {
            my $angle = ($frame / 96 * 2 - 1) * $sweep;
            my $color = $state ? '#ffc87f' : $c{accent};
            my ($x, $y) = split ' ', point($center, $radius, $angle);
            $shapes .= moved(0, $frame * $size, arc($center, $radius, -$sweep, $sweep, $width, $state ? '#4a5262' : $c{line})
                . arc($center, $radius, min($default, $angle), max($default, $angle), $width, $color)
                . qq(<circle cx="$x" cy="$y" r="@{[$width * .8]}" fill="#ffffff"/>));
        }
        picture("$name$state", $size, $size * 97, $shapes);
    }
    solid($name, $size, $size * 97);
}
for my $side (-1, 1) { # left, right
    my ($size, $radius, $steps, $gap) = (108, 50, 60, 3);
    my $degrees = ($sweep - $gap) / $steps;
    my $shapes = '';
    for my $frame (0 .. $steps) {
        my $one = '';
        for my $step (1 .. $steps) {
            my $from = $sweep - ($step - 1) * $degrees;
            my ($begin, $end) = sort { $a <=> $b } $side * $from, $side * ($from - $degrees * .72);
            my $color = level_color($step - $steps);
            $one .= arc($size / 2, $radius, $begin, $end, 4, $step > $frame ? mix($color, '#262a32', .9) : $color);
        }
        $shapes .= moved(0, $frame * $size, $one);
    }
    picture($side < 0 ? 'level_left' : 'level_right', $size, $size * ($steps + 1), $shapes);
}
picture('pages', 152, 48, join '', map {
    box(0, $_ * 24, 152, 24, 12, '#14161a', $c{line}) . rect(2 + $_ * 74, $_ * 24 + 2, 74, 20, 10, '#3d4553')
} 0, 1);

# ---- a thumb for pads, for an example of the skin maker's book

for my $state ('', '_hover') {
    my $color = $state ? '#ffffff' : $c{accent};
    picture("thumb$state", 25, 25, qq(<circle cx="12.5" cy="12.5" r="10.5" fill="$c{raised}" )
        . qq(stroke="$color" stroke-width="2"/><circle cx="12.5" cy="12.5" r="2.5" fill="$color"/>));
}
