/*
 * Reads raiders' marks from texts, keeps them by index and turns their number into a loss of
 * score. Init replaces the whole set by way of AddIntrusionMark. GetReduceScore calls Update
 * first, so marks that have run out do not count.
 */
#include "game/modes/museum/raids/records/MuseumIntrusionMark.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/modes/museum/Museum.h"
#include "game/net/SensitiveWords.h"

namespace Museum {

void MuseumIntrusionMark::Init(const Json &marks) {
	if (!marks.IsObject()) return;
	intrusionMarkDic.Clear();
	for (auto &[index, info] : marks.Members())
		if (!AddIntrusionMark(ToInt(index), info.AsText())) Log::Warning("an intruder's mark cannot be read");
}

bool MuseumIntrusionMark::AddIntrusionMark(int index, std::string_view info) {
	auto parts = Split(info, "_");
	size_t last = parts.size() - 1;
	if (parts.size() < 3) return false;
	auto user = ReadInt(parts[0]), time = ReadInt(parts[last]);
	auto start = ReadInt64(parts[last - 1]);
	if (!user || !start || !time) return false;
	// User, start and minutes are taken from the ends, and what lies between is the name:
	// "77_a_b_5000_30" gives "a_b".
	std::string name = Join({parts.begin() + 1, parts.end() - 2}, "_"); // which may have such a line itself
	intrusionMarkDic[index] = {index, *user, SensitiveWords::BlockSensitiveWords(name), *start, *time};
	return true;
}

void MuseumIntrusionMark::Update() {
	// Collected first and erased afterwards, so that the map does not change while it is being
	// walked.
	std::vector<int> over;
	for (auto &[index, mark] : intrusionMarkDic)
		if (mark.GetSurplusTime() <= 0) over.push_back(index);
	for (int index : over) DeleteIntrusionMark(index);
}

int MuseumIntrusionMark::GetReduceScore() {
	Update();
	return std::max(0, int(intrusionMarkDic.size()) * Museum::Instance->museumConfig.intrusionMarkReduceScore);
}

}
