/*
 * Reads a text drawing of a map and turns it into table rows. MapDrawing::Read sorts the lines
 * into layers and legend, and only after the last line does Drawing look up what each sign means,
 * so the legend may stand above or below the layers. IsWhole must come before AddRows, because it
 * sets the width and height that all later steps index with. Rows leave through add and faults
 * through complain, and a fault in one box does not stop the others.
 */
#include "tools/tables/MapDrawing.h"

#include "engine/base/Texts.h"

#include <algorithm>
#include <map>
#include <vector>

namespace {

using Signs = std::vector<std::string>; ///< of one line, each may have several bytes

Signs SignsOf(std::string_view line) {
	Signs signs;
	for (char byte : line) {
		// In UTF-8 every byte after the first of a sign has the form 10xxxxxx. The two bytes C3 A9
		// thus make one sign: C3 begins it and A9 joins it. Without this the widths of lines would
		// count bytes, not boxes.
		bool continues = (byte & 0xC0) == 0x80;
		if (!continues || signs.empty()) signs.emplace_back();
		signs.back() += byte;
	}
	return signs;
}

/// Types of map_data, and two things that have tables of their own.
const std::map<std::string, int, std::less<>> Kinds = {{"blocked", 1}, {"object", 2},   {"event", 3},
                                                       {"widget", 4},  {"building", 5}, {"safe", 6},
                                                       {"special", 7}, {"water", 8},    {"ground", 9}};
// These must keep the numbers that Kinds gives to the same words.
constexpr int Blocked = 1, Object = 2, Water = 8, Ground = 9;

struct Meaning {
	int kind = 0;
	Json columns;  ///< as the legend gives them
	int strew = 0; ///< how far pictures stand from the middles of their boxes at the most
};

/// The same for a box each time, and without a pattern from one box to the next.
int Chance(int column, int row, int salt, int most) {
	// Unsigned numbers wrap on overflow, so the result is the same everywhere. A most of 15 takes
	// the rest by 31, 0 to 30, and shifts it to -15 to 15. Different salts give one box several
	// values.
	uint32_t hash = uint32_t(column) * 73856093u ^ uint32_t(row) * 19349663u ^ uint32_t(salt) * 83492791u;
	hash = (hash ^ (hash >> 13)) * 0x5bd1e995u;
	return int((hash >> 8) % uint32_t(2 * most + 1)) - most;
}

struct Drawing {
	int mapID;
	const MapDrawing::AddRow &add;
	const MapDrawing::Complain &complain;
	std::map<std::string, Meaning> legend;
	std::vector<std::vector<Signs>> layers; ///< each with its lowest row last
	size_t width = 0, height = 0;

	void ReadLegend(std::string_view line) {
		auto words = Split(line, " ");
		std::erase(words, "");
		// A line with a single word is reported just like one with an unknown kind.
		auto kind = words.size() < 2 ? Kinds.end() : Kinds.find(words[1]);
		if (kind == Kinds.end()) return complain(Format("what is \"{0}\"?", line));
		Meaning meaning{.kind = kind->second, .columns = Json::Object()};
		// A word without "=" becomes the name. "strew" is kept aside and never becomes a column.
		// Other values are stored as what they parse to, so count=3 gives a number, and as text if
		// they are no JSON.
		for (size_t i = 2; i < words.size(); i++) {
			auto parts = Split(words[i], "=");
			if (parts.size() == 1)
				meaning.columns.Set("name", parts[0]);
			else if (parts[0] == "strew")
				meaning.strew = ToInt(parts[1]);
			else
				meaning.columns.Set(parts[0], Json::Parse(parts[1]).value_or(Json(parts[1])));
		}
		if (!legend.emplace(words[0], meaning).second) complain(Format("{0} stands for two things", words[0]));
	}

	/// Whatever comes first in the file, a box keeps its number: saves know events by it.
	int RowID(int kind, int column, int row) const {
		// Event (3) in column 7, row 5 of map 100001 gets 1000000000 + 100000 + 30000 + 500 + 7 =
		// 1000130507. Column and row must stay below 100 and the kind below 10, or the numbers of
		// two boxes could meet.
		return 1000000000 + (mapID - 100000) * 100000 + kind * 10000 + row * 100 + column;
	}

	void AddBox(const std::string &sign, int column, int row) {
		if (sign == " " || sign == ".") return;
		auto found = legend.find(sign);
		if (found == legend.end()) return complain(Format("{0} in {1}_{2} stands for nothing", sign, column, row));
		const Meaning &meaning = found->second;
		Json item = meaning.columns;
		item.Set("id", RowID(meaning.kind, column, row)).Set("map_id", mapID);
		if (meaning.kind == Ground)
			return add("survive_terrain_def", item.Set("box_postion_x", column).Set("box_postion_y", row));
		// Water is written as a blocked box, but its id was made with its own kind, so both may
		// lie on one box in different layers.
		item.Set("type", meaning.kind == Water ? Blocked : meaning.kind);
		item.Set("box_postion", Format("{0}_{1}", column, row));
		if (!item.Has("count") && meaning.kind != Blocked && meaning.kind != Water) item.Set("count", 1);
		// With strew=5 the picture moves by -5 to 5 across and stands at 11 to 21 in height. Its
		// size runs from 0.85 to 1.15, and a negative width mirrors it.
		if (int most = meaning.strew; meaning.kind == Object && most > 0) {
			float size = 1 + float(Chance(column, row, 3, 15)) / 100;
			Json offset = Json::Array(), scale = Json::Array();
			offset.Add(Format("{0},{1},0", Chance(column, row, 1, most), 16 + Chance(column, row, 2, most)));
			scale.Add(Format("{0},{1},1", Chance(column, row, 4, 50) < 0 ? -size : size, size));
			item.Set("offset_list", offset).Set("scale_list", scale);
		}
		add("map_data", item);
	}

	/// Beyond an edge of the map it goes on as it is there.
	bool IsWater(int column, int row) const {
		column = std::clamp(column, 0, int(width) - 1);
		row = std::clamp(row, 0, int(height) - 1);
		for (const auto &layer : layers) {
			// Rows count from the bottom but are stored from the top: with a height of 10, row 0
			// is at index 9.
			auto found = legend.find(layer[height - 1 - size_t(row)][size_t(column)]);
			if (found != legend.end() && found->second.kind == Water) return true;
		}
		return false;
	}

	/// Its water, the part of that along the shore, and the shore.
	void AddLake() {
		Json lake = Json::Object();
		// All six lists begin as empty arrays, so a map that is water throughout still gets its
		// edge lists.
		std::map<std::string, Json> lists;
		for (auto name : {"box_x", "box_y", "interior_x", "interior_y", "interior_edge_x", "interior_edge_y"})
			lists[name] = Json::Array();
		auto list = [&](const std::string &name, int column, int row) {
			lists[name + "_x"].Add(column);
			lists[name + "_y"].Add(row);
		};
		for (int row = 0; row < int(height); row++)
			for (int column = 0; column < int(width); column++) {
				bool isWater = IsWater(column, row), isEdge = false;
				// Diagonal neighbours count too. A single water box amid land gives one interior
				// box, which is also its edge, and eight shore boxes.
				for (int x = -1; x <= 1; x++)
					for (int y = -1; y <= 1; y++) isEdge |= IsWater(column + x, row + y) != isWater;
				if (isWater) list("interior", column, row);
				if (isEdge) list(isWater ? "interior_edge" : "box", column, row);
			}
		if (lists["interior_x"].Size() == 0) return;
		lake.Set("id", mapID).Set("map_id", mapID);
		for (auto &[name, boxes] : lists) lake.Set(name, boxes);
		add("lake_def", lake);
	}

	void AddRows() {
		for (const auto &layer : layers)
			for (size_t row = 0; row < height; row++)
				for (size_t column = 0; column < width; column++)
					AddBox(layer[height - 1 - row][column], int(column), int(row));
		AddLake();
	}

	bool IsWhole() {
		constexpr size_t Most = 100;
		if (layers.empty()) return false;
		height = layers[0].size();
		width = layers[0][0].size();
		return width <= Most && height <= Most && std::ranges::all_of(layers, [&](const auto &layer) {
			       return layer.size() == height &&
			              std::ranges::all_of(layer, [&](const Signs &line) { return line.size() == width; });
		       });
	}
};

} // namespace

void MapDrawing::Read(int mapID, std::string_view text, const AddRow &add, const Complain &complain) {
	Drawing drawing{.mapID = mapID, .add = add, .complain = complain};
	bool isInLayer = false;
	for (const std::string &whole : Split(text, "\n")) {
		std::string_view line = Trim(whole);
		// The length is tested because a lone "|" is both first and last, and cutting two signs
		// from it would go wrong. The bars also keep Trim from eating empty boxes at the ends of a
		// row.
		bool isRow = line.size() > 1 && line.front() == '|' && line.back() == '|';
		if (isRow) {
			if (!isInLayer) drawing.layers.emplace_back();
			drawing.layers.back().push_back(SignsOf(line.substr(1, line.size() - 2)));
		} else if (!line.empty() && !line.starts_with("#")) {
			drawing.ReadLegend(line);
		}
		// Rows that follow each other form one layer; any other line, even an empty one, ends it.
		isInLayer = isRow;
	}
	if (!drawing.IsWhole()) return complain("all layers need the same rows and columns, up to 100 of each");
	drawing.AddRows();
}
