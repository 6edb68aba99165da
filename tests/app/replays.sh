#!/bin/bash
# The same run with the same taps goes the same way, twice; and the taps reach the game.
set -eu
start=$1

cat > taps.txt <<TAPS
tap はじめる
tap 今の時刻
tap 閉じる
10 tap 160 72
20 back
TAPS
for tree in first.txt second.txt; do
    "$start" --headless --clock "2015-08-01 12:00:00" --seed 1 --taps taps.txt --tree $tree
done
cat first.txt
diff first.txt second.txt
grep -q "魔王石 2個" first.txt
! grep -q "閉じる" first.txt
