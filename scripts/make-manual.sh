#!/usr/bin/env bash
# Makes data/common/manual.pdf from data/manual/manual.html, with Debian's weasyprint and fonts-inter. The result is
# committed.
set -euo pipefail
cd -P "$(dirname "$0")/.."
SOURCE_DATE_EPOCH=0 weasyprint data/manual/manual.html data/common/manual.pdf
