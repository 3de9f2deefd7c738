/*
 * Turns the stored island records into sentences and lists them, newest first. Tell chooses by
 * recordType and leaves stays and attacks to helpers of their own; a record that cannot be told
 * gives an empty text and is left out. ShowRecords runs at opening and at every change of the
 * shared state, but builds the rows anew only when the lines have changed.
 */
#include "game/modes/islands/map/IslandsPlunderRecordPanel.h"

#include "engine/base/DateTime.h"
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropModule.h"
#include "game/modes/islands/IslandYield.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/units/hero/HeroName.h"

#include <algorithm>
#include <functional>

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderRecordPanel)

namespace {

// As userID of a stay: nobody drove the crew off, its time was simply over.
constexpr int Nobody = -1;
enum : int {
	TookFree = 2910,
	TookFrom = 2911,
	Gained = 2912,
	FailedFrom = 2913,
	LostEarlyTo = 2914,
	LostTo = 2915,
	LostGoods = 2916,
	StayOver = 2917,
	GivenUp = 2918,
	LostToSomebody = 2919,
	LostEarly = 2920,
	QueueLostTo = 2952,
	QueueLost = 2953,
	MovedIn = 2954,
	QueueOver = 2955,
	QueueGoesOn = 2956,
	Queued = 2957,
	NotQueued = 2958,
	LeftQueue = 2970,
	Failed = 3197
};

/// ", gained: Timber*4, Shell*2"; nothing for no items.
std::string Goods(int heading, const Records<PropInfo> &items) {
	std::vector<std::string> names;
	for (const auto &item : items)
		names.push_back(Format("{0}*{1}", PropModule::GetPropName(item->Type, item->ID), item->Num));
	// Without items not even the heading is written, so callers can append the result unchecked.
	if (names.empty()) return "";
	return Punctuation::Comma() + Word(heading) + Punctuation::Colon() + Join(names, Punctuation::Comma());
}

std::string NameIn(const IslandsPlunderRecord &record) { return NameInLanguage(DescFormat::GetDesc(record.nickname)); }

std::string TellStay(const IslandsPlunderRecord &record, const std::string &island) {
	Records<PropInfo> gained = IslandYield::Goods(record.islandID, record.occupyTime);
	// The extra drop comes first in the list, before the yield of the time stayed.
	if (auto extra = IslandYield::OtherDrop(record.islandID, record.otherDrop)) gained.insert(gained.begin(), extra);
	std::string brought = Goods(Gained, gained),
	            lost = Goods(LostGoods, IslandYield::Goods(record.islandID, record.loss));
	// For a crew that was driven off. With a nickname the sentence names the player, without one
	// it takes the wording for somebody. Only the lost goods are added, not the gained ones.
	auto taken = [&](int byName, int bySomebody) {
		std::string by =
		    record.nickname.empty() ? Format(Word(bySomebody), island) : Format(Word(byName), NameIn(record), island);
		return InRed(by + lost);
	};
	switch (record.candidate) {
	case -1:
	case 0:
		// For -1 and 0 the queue plays no part, and userID decides: he gave the island up, the
		// stay ended, or somebody took it.
		if (record.userID == IslandsPlunderRecord::GivenUp) return Format(Word(GivenUp), island) + brought;
		if (record.userID == Nobody) return Format(Word(StayOver), island) + brought;
		return taken(LostTo, LostToSomebody);
	case 1: return taken(QueueLostTo, QueueLost);
	case 2: return Format(Word(MovedIn), island) + brought;
	case 3: return Format(Word(QueueOver), island) + brought;
	case 4: return Format(Word(QueueGoesOn), island) + brought;
	default: return "";
	}
}

std::string TellAttack(const IslandsPlunderRecord &record, const std::string &island) {
	// A userID below 1 means that the island had no holder, so those sentences take only its name.
	bool isWon = record.result == 1, wasFree = record.userID < 1;
	std::string what = wasFree ? Format(Word(isWon ? TookFree : Failed), island)
	                           : Format(Word(isWon ? TookFrom : FailedFrom), NameIn(record), island);
	// For an attack the loss is that of the former holder, so it is told as the winner's gain; in
	// TellStay the same field is told as lost.
	return isWon ? what + Goods(Gained, IslandYield::Goods(record.islandID, record.loss)) : InRed(what);
}

} // namespace

std::string IslandsPlunderRecordPanel::Tell(const IslandsPlunderRecord &record) {
	std::string island = Island{.id = record.islandID}.Name();
	// An id that yields no name cannot be told, whatever the type of the record.
	if (island.empty()) return "";
	switch (record.recordType) {
	case IslandsPlunderRecord::Stay: return TellStay(record, island);
	case IslandsPlunderRecord::Lost:
		return InRed(record.nickname.empty() ? Format(Word(LostEarly), island)
		                                     : Format(Word(LostEarlyTo), NameIn(record), island));
	case IslandsPlunderRecord::Attack: return TellAttack(record, island);
	case IslandsPlunderRecord::Queue:
		// Asked before the result, which the record written on leaving the queue does not set.
		if (record.userID == IslandsPlunderRecord::GivenUp) return Format(Word(LeftQueue), island);
		return record.result == 1 ? Format(Word(Queued), island) : InRed(Format(Word(NotQueued), island));
	default: return "";
	}
}

void IslandsPlunderRecordPanel::Created() {
	constexpr int Title = 2922;
	SetText("Title", Word(Title));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	IslandsPlunder::changed->Add(*this, [this] { ShowRecords(); });
	// Has to be shown here: without records the lines equal the empty ones shown before, and
	// ShowRecords returns without touching it.
	At("Null")->Show(true);
	ShowRecords();
}

void IslandsPlunderRecordPanel::ShowRecords() {
	auto &records = IslandsPlunder::Instance->islandsPlunderRecordList;
	// Sorts the shared list itself. Records of the same date keep their order: dates 5, 9, 9
	// become 9, 9, 5 with the two nines as they stood.
	std::ranges::stable_sort(records, std::greater(), &IslandsPlunderRecord::date);
	std::vector<std::string> lines;
	for (const auto &record : records)
		if (std::string what = Tell(*record); !what.empty())
			lines.push_back(DateTime::From(double(record->date)).Text() + "\n" + what);
	// Most changes of the state concern no record, and then the rows can stay as they are.
	if (lines == shown) return;
	shown = lines;
	At("Null")->Show(lines.empty());
	NodeRef list = At("Scroll View/Viewport/Content");
	Util::RemoveChildren(list);
	for (const auto &line : lines) Util::CloneObj(At("Item"), list)->Find<Text>("")->text = line;
}

} // namespace IslandsPlunder
