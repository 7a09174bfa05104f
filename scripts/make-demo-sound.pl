#!/usr/bin/perl
# make-demo-sound.pl FILE: writes six seconds of drums, bass and chords, so that there is something to mix.
use strict;
use warnings;

my ($file) = @ARGV or die "make-demo-sound.pl FILE\n";
my ($rate, $seconds, $beat) = (44100, 6, 0.5);
my @chords = ([57, 60, 64], [53, 57, 60], [48, 55, 64], [55, 59, 62]);    # one for each bar of three beats

sub hertz { 440 * 2**(($_[0] - 69) / 12) }

srand 1;
my $samples = '';
my ($noise, @phase) = (0, (0) x 8);
for my $i (0 .. $rate * $seconds - 1) {
    my $time = $i / $rate;
    my $inBeat = $time - $beat * int($time / $beat);
    my $chord = $chords[int($time / $beat / 3) % @chords];

    my $kick = sin(6.283 * (45 * $inBeat + 12 * (1 - exp(-30 * $inBeat)))) * exp(-9 * $inBeat);
    my $half = $inBeat < $beat / 2 ? $inBeat : $inBeat - $beat / 2;
    my $hiss = rand(2) - 1;
    my $hat = ($hiss - $noise) * exp(-60 * $half);
    $noise = $hiss;

    $phase[0] += hertz($chord->[0] - 24) / $rate;
    my $bass = (2 * ($phase[0] - int($phase[0])) - 1) * exp(-3 * $inBeat);
    my @pad = (0, 0);
    for my $voice (0 .. 2) {
        for my $side (0, 1) {
            my $p = 1 + 2 * $voice + $side;
            $phase[$p] += hertz($chord->[$voice]) * (1 + 0.002 * ($side ? 1 : -1)) / $rate;
            $pad[$side] += sin(6.283 * $phase[$p]) + 0.3 * sin(18.85 * $phase[$p]);
        }
    }
    for my $side (0, 1) {
        my $sum = 0.45 * $kick + 0.12 * $hat + 0.15 * $bass + 0.07 * $pad[$side];
        $samples .= pack 's<', 32000 * ($sum > 1 ? 1 : $sum < -1 ? -1 : $sum);
    }
}

open my $out, '>:raw', $file or die "$file: $!\n";
print $out 'RIFF', pack('V', 36 + length $samples), 'WAVEfmt ', pack('VvvVVvv', 16, 1, 2, $rate, 4 * $rate, 4, 16), 'data',
  pack('V', length $samples), $samples;
close $out or die "$file: $!\n";
