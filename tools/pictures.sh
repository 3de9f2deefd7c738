#!/bin/sh
# Packs pictures for the game.
#   pictures.sh draw IN.svg OUT.png    draws an SVG picture at its scale; runs beside picturepacker
#   pictures.sh index FOLDER OUT       lists all pictures with their scale, borders and what lies outside their box
# An SVG file gives these in its root element: data-scale="2" (pixels to a unit, 2 unless given),
# data-borders="LEFT RIGHT TOP BOTTOM" and data-outside="…" in units, or one number for all four. For a PNG
# picture they stand in a file of the same name with the ending .frame; without one its scale is 1.
set -eu
case $1 in
draw)
	scale=$(sed -n 's/.*data-scale="\([0-9.]*\)".*/\1/p' "$2" | head -n 1)
	mkdir -p "$(dirname "$3")"
	rsvg-convert --zoom "${scale:-2}" --output "$3.new" "$2"
	./picturepacker "$3.new"
	mv "$3.new" "$3"
	;;
index)
	cd "$2"
	find . -name '*.png' -o -name '*.svg' -o -name '*.frame' | LC_ALL=C sort | awk '
		function four(text, parts, n) {
			n = split(text, parts, " ")
			return n == 4 ? text : n == 1 ? text " " text " " text " " text : "0 0 0 0"
		}
		function value(line, name) {
			return match(line, "data-" name "=\"[^\"]*\"") ? substr(line, RSTART + length(name) + 7, RLENGTH - length(name) - 8) : ""
		}
		{
			file = $0; name = substr(file, 3); ending = name
			sub(/.*\./, "", ending); sub(/\.[a-z]*$/, "", name)
			names[name] = 1
			if (ending == "svg" && !(name in scales)) scales[name] = 2
			if (ending == "png") { if (!(name in scales)) scales[name] = 1; next }
			while ((getline line < file) > 0) {
				if (value(line, "scale") != "") scales[name] = value(line, "scale")
				if (value(line, "borders") != "") borders[name] = value(line, "borders")
				if (value(line, "outside") != "") outsides[name] = value(line, "outside")
				if (line ~ /data-|>/ && ending == "svg") break
			}
			close(file)
		}
		END { for (name in names) print scales[name], four(borders[name]), four(outsides[name]), name }
	' | LC_ALL=C sort -k 10 >"$3.new"
	mv "$3.new" "$3"
	;;
esac
