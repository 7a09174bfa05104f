#!/usr/bin/perl
# Writes data/*/Presets/factory.presets for the three products from one table. Run it after changing the table.
use strict;
use warnings;
use FindBin;

# Name, crossovers in Hz, gains of the bands in dB; then what else is set: "mute" of the bands, the "output" gain, which
# keeps a loud song below full scale: crossovers turn phases, and peaks grow with that. "side" is what the side of a band
# gets more than its middle, in dB, or "mute": the dual mixer then mixes mid and side, the stereo mixer spreads. "only"
# names the products.
my @presets = (
    ['Default', [80, 400, 2000], [0, 0, 0, 0]],
    ['Mix Bus Polish', [120, 500, 6000], [.5, -1, 0, 1.5], output => -3],
    ['Less Mud', [160, 450], [0, -3, 0], output => -1.5],
    ['Less Harsh', [2200, 5000], [0, -2.5, 0], output => -1.5],
    ['More Air', [9000], [0, 3], output => -1],
    ['Vocal Presence', [110, 450, 2000, 6500], [-12, -2, 0, 2.5, 1.5], output => -1.5],
    ['Softer Esses', [5500, 9500], [0, -4, -1], output => -1],
    ['Drum Punch', [45, 110, 350, 800, 3500], [-3, 2, -1, -3, 0, 2], output => -2.5],
    ['Tight Bass', [40, 110, 300], [-6, 1.5, -2, 0], output => -2.5],
    ['Acoustic Guitar', [90, 250, 5000], [-10, -2, 0, 2], output => -2.5],
    ['Check: Small Speaker', [300, 3400], [0, 0, 0], mute => [1, 0, 1], side => ['mute', 'mute', 'mute']],
    ['Check: Low End Only', [120], [0, 0], mute => [0, 1]],
    ['Bass in the Middle', [120], [0, 0], side => ['mute', 0], only => 'stereo dual', output => -3],
    ['Wide Top', [150, 2500], [0, 0, 0], side => ['mute', 0, 2.5], only => 'stereo dual', output => -3.5],
);

my @default_crossovers = (80, 400, 2000, 3900, 7800, 16000);

# Where the controls stand among the product's, "Bands" being 0: the distance from band to band, then the places in
# band 1. Pairs are for both channels.
my %products = (
    mono => {count => 51, stride => 7, bands => 0, mute => 2, gain => [4], frequency => 6, output => [48]},
    dual => {count => 92, stride => 12, bands => 1, mute => 3, gain => [5, 6], frequency => 12, output => [84, 85],
        middle_side => 0, mute_side => 10},
    stereo => {count => 66, stride => 9, bands => 0, mute => 2, gain => [4], spread => 5, frequency => 8, output => [62]},
);

for my $name (sort keys %products) {
    my $product = $products{$name};
    my ($text, $number) = ('', 0);
    for (@presets) {
        my ($title, $crossovers, $gains, %more) = @$_;
        next if $more{only} && $more{only} !~ /\b$name\b/;
        my %values;
        if ($title ne 'Default') {
            $values{$product->{bands}} = @$gains if @$gains != 4;
            $values{$product->{middle_side}} = 1 if $name eq 'dual' && $more{side};
            # Bands that aren't in use yet divide the highest one: with one band more it sounds like before.
            my ($unused, $highest) = (6 - @$crossovers, $crossovers->[-1]);
            my @frequencies = (@$crossovers, @default_crossovers[@$crossovers .. 5]);
            if ($unused && $frequencies[-$unused] <= $highest) {
                my $step = (20000 / $highest)**(1 / ($unused + 1));
                $frequencies[-$_] = 0 + sprintf '%.2g', 20000 / $step**$_ for 1 .. $unused;
            }
            for my $band (0 .. 6) {
                my $like = $band < @$gains ? $band : $#$gains;
                my $first = $band * $product->{stride};
                my $side = $more{side}[$like] // 0;
                my $gain = $gains->[$like];
                if ($product->{spread} && $side eq 'mute') {
                    $values{$first + $product->{spread}} = -100;
                } elsif ($product->{spread} && $side) {
                    # Spread doesn't lift the side: it lowers the middle to (1 - spread) / (1 + spread).
                    my $middle = 10**(-$side / 20);
                    $values{$first + $product->{spread}} = sprintf '%.1f', 100 * (1 - $middle) / (1 + $middle);
                    $gain += $side;
                }
                $values{$first + $product->{frequency}} = $frequencies[$band] if $band < @frequencies;
                $values{$first + $product->{mute}} = 1 if $more{mute}[$like];
                $values{$first + $_} = $gain for @{$product->{gain}};
                next if $name ne 'dual';
                $values{$first + $product->{mute_side}} = 1 if $side eq 'mute';
                $values{$first + $product->{gain}[1]} = $gain + $side if $side ne 'mute' && $side;
            }
            $values{$_} = $more{output} // 0 for @{$product->{output}};
        }
        delete $values{$_} for grep { !$values{$_} } keys %values;
        my $params = join '', map { "      <param$_>$values{$_}</param$_>\n" } sort { $a <=> $b } keys %values;
        $text .= "  <Preset$number>\n    <version>2</version>\n    <progName>$title</progName>\n    <inputParams>\n"
            . "      <paramCount>$product->{count}</paramCount>\n$params    </inputParams>\n  </Preset$number>\n";
        ++$number;
    }
    my $path = "$FindBin::Bin/../data/tessel_$name/Presets/factory.presets";
    open my $file, '>', $path or die "$path: $!\n";
    print $file qq(<?xml version="1.0" encoding="windows-1252"?>\n<Presets>\n  <PresetCount>$number</PresetCount>\n$text</Presets>\n);
    close $file;
}
