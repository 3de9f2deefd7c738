#pragma once

#include "engine/base/Json.h"
#include "engine/files/Files.h"
#include "game/config/CSVTable.h"
#include "game/save/files/FileEncryption.h"

#include <cstring>
#include <random>

/// Puts values into saves and tables that nobody would write there, but that read as well as others.

using Chance = std::minstd_rand;

inline constexpr int OddInts[] = {0, -1, 1, 7, 100, 30'000, 1'000'000};
inline constexpr float OddFloats[] = {0, -1, 0.5, 1e6, 1e30};

template<class T, size_t count> T Any(const T (&values)[count], Chance &chance) { return values[chance() % count]; }

/// Somewhere in a document, another value of the same kind.
inline Json Changed(const Json &from, Chance &chance) {
	static constexpr const char *Texts[] = {"", "0", "-1", "7", "99999999999", "1_1", "1|2", "小明", "#<color=#"};
	switch (from.Type()) {
	case Json::Kind::Null: return from;
	case Json::Kind::Bool: return !from.Bool();
	case Json::Kind::Int: return Any(OddInts, chance);
	case Json::Kind::Double: return double(Any(OddFloats, chance));
	case Json::Kind::Text: return Any(Texts, chance);
	default: break;
	}
	if (from.Size() == 0) return from;
	size_t place = chance() % from.Size(), at = 0;
	Json changed = from.IsObject() ? Json::Object() : Json::Array();
	for (const Json &element : from.Elements()) changed.Add(at++ == place ? Changed(element, chance) : element);
	for (auto &[name, value] : from.Members()) changed.Set(name, at++ == place ? Changed(value, chance) : value);
	return changed;
}

/// In a save file. The token, the owner and the stamp stay, without which nobody would read on.
inline void ChangeValues(const std::string &path, Chance &chance) {
	auto document = FileEncryption::FromFile(Files::Read(path).value_or(""));
	if (!document || document->Size() < 4) return;
	Json changed = *document;
	for (int edits = int(chance() % 30); edits >= 0; edits--) changed = Changed(changed, chance);
	auto &members = document->Members();
	for (size_t i : {size_t(0), members.size() - 2, members.size() - 1})
		changed.Set(members[i].first, members[i].second);
	Files::Write(path, "\n" + changed.Write());
}

/// In the rows that were loaded, here and there.
inline void ChangeRows(Chance &chance) {
	for (const CSV::CSVTable *table : CSV::AllTables())
		for (int edits = table->empty() ? 0 : int(chance() % 4); edits > 0; edits--) {
			auto *row = reinterpret_cast<const char *>(table->Rows()->Row(chance() % table->size()));
			size_t column = chance() % table->Shape().columns.size();
			auto *cell = const_cast<char *>(row) + sizeof(int) * (1 + column);
			CSV::ColumnType type = table->Shape().columns[column].type;
			if (type == CSV::ColumnType::Text || type == CSV::ColumnType::Texts) continue;
			if (type == CSV::ColumnType::Ints || type == CSV::ColumnType::Floats) {
				int distance, count; // a list: its length and elements stand further on
				std::memcpy(&distance, cell, sizeof distance);
				std::memcpy(&count, cell + distance, sizeof count);
				if (count == 0) continue;
				cell += distance + int(sizeof(int)) * int(1 + chance() % unsigned(count));
			}
			bool isWhole = type == CSV::ColumnType::Int || type == CSV::ColumnType::Ints;
			int whole = Any(OddInts, chance);
			float number = Any(OddFloats, chance);
			std::memcpy(cell, isWhole ? static_cast<void *>(&whole) : &number, sizeof whole);
		}
}
