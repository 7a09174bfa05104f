#!/usr/bin/env bash
# Makes data/common/manual.pdf from data/manual/manual.html, with Debian's weasyprint, after the host program took new
# pictures of the editor (build the plug-ins first). All of it is committed.
set -euo pipefail
cd -P "$(dirname "$0")/.."

sound=$(mktemp --suffix .wav)
trap 'rm -f "$sound"' EXIT
perl scripts/make-demo-sound.pl "$sound"
take() { # PRODUCT PICTURE OPTIONS...
    bin/tessel-host --input "$sound" --output /dev/null --picture "data/manual/$2.png" "${@:3}" "bin/tessel_$1.so"
}
take stereo stereo --set Bands=5 --set "Freq 1-2=90" --set "Freq 2-3=420" --set "Freq 3-4=2400" \
    --set "Freq 4-5=7800" --set "B1 Gain=2.5" --set "B2 Gain=-3" --set "B4 Gain=3.5" --set "B4 Spread=40" \
    --set "B1 Spread=-60" --set "B3 Pan=-20" --set "Gain=-2"
take dual dual --set "M/S=On" --set "B1 Mute Ch2=On" --set "B4 Gain Ch2=3"

# The pictures' names in the PDF depend on their addresses: these are the same wherever the project stands.
export SOURCE_DATE_EPOCH=0 FONTCONFIG_FILE="$PWD/data/fonts/fonts.conf"
weasyprint --base-url file:///proc/self/cwd/data/manual/ data/manual/manual.html data/common/manual.pdf
