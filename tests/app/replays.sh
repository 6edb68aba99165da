#!/bin/bash
# The same run with the same taps goes the same way, twice: from the title through the load into the
# game, to a web page at home, and to another scene.
set -eu
start=$1
unset JAVA_TOOL_OPTIONS JDK_JAVA_OPTIONS _JAVA_OPTIONS  # Java prints a line about each

cat > taps.txt <<TAPS
start
tap MenuCampaign.png
tap campaignMultiplyCross.png
tap footerButton6.png
reach 1 0
20 back
TAPS
for tree in first.txt second.txt; do
    rm -rf data
    "$start" --headless --player veteran --clock "2015-08-01 12:00:00" --seed 1 --data data --taps taps.txt --tree $tree
done
cat first.txt
diff first.txt second.txt

# A first launch on which nothing goes wrong prints only the line about its frame times.
echo start > taps.txt
"$start" --headless --taps taps.txt > console.txt 2>&1
cat console.txt
[ "$(wc -l < console.txt)" -eq 1 ]
