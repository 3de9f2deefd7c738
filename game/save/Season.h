#pragma once

#include "game/save/Records.h"

#include <utility>

/// Gives a record that belongs to a season, such as a festival or a game pass, to another one: as that left it, or
/// begun anew. The last one is put aside, so that a look on a wrong date ends nothing.
template<class Record> void ChangeSeason(Record &record, int Record::*season, int next) {
	auto last = std::make_shared<Record>(std::move(record));
	Records<Record> aside = std::exchange(last->PutAside, {});
	record = !aside.empty() && (*aside[0]).*season == next ? std::move(*aside[0]) : Record();
	record.*season = next;
	record.PutAside = {last};
}
