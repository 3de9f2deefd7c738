/*
 * Turns the counts of one gathering event into text, for a whole scene or for a single team. The
 * gathering code fills the fields as it works and calls Fail when it must stop; the two reports
 * then only read them. A record counts as finished until Fail is called.
 */
#include "game/fight/encounters/gathering/AcquisitionEventRecords.h"

#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/items/costs/ItemList.h"
#include "tables/instance_event_def.h"
#include "tables/monster_def.h"

namespace {

// Numbers of texts, looked up with Word.
enum ReportText : int {
	Comma = 606,
	AllDone = 2882,
	StoppedEarly = 2883,
	Gathered = 2884,
	WearOfPiece = 2885,
	SparedTimes = 2886,
	Target = 2978,
	Found = 4202,
	DurabilityUsed = 4204,
	HealthUsed = 4205,
	WoundsTaken = 4206,
	TeamDone = 4207,
	TeamInterrupted = 4208,
};

std::string WearText(const Counts &wear) {
	std::vector<std::string> pieces;
	// One piece of text for each name, since wear is added up by the name of the gear and not by
	// the single item.
	for (const auto &[name, amount] : wear) pieces.push_back(Format(Word(WearOfPiece), name, amount));
	return pieces.empty() ? Word(Words::None) : Join(pieces, Punctuation::Also());
}

std::string FindsLine(const Records<PropInfo> &finds) {
	return Word(Found) + (finds.empty() ? Word(Words::None) : Listed(finds));
}

} // namespace

bool AcquisitionEventRecords::Fail(Failure why) {
	// The value of the enum is itself the number of the text, so a new reason needs a text under
	// the same number. The text is stored now, and the reports append it.
	AcquisitionIsFinsh = false;
	FailResult = Word(int(why));
	return false;
}

std::string AcquisitionEventRecords::EventTargetName() const {
	auto *event = CSV::instance_event_def::Find(EventID);
	auto *target = event ? CSV::monster_def::Find(event->event_target()) : nullptr;
	// Empty if either the event or its monster is not in the tables.
	return target ? DescFormat::GetDesc(target->monster_name()) : "";
}

std::string AcquisitionEventRecords::Report() const {
	// The reason follows only when the event was stopped early.
	std::string text = AcquisitionIsFinsh ? Word(AllDone) : Word(StoppedEarly) + Word(Comma) + FailResult;
	text += "\n" + Word(Target) + Word(Words::Colon) + EventTargetName();
	text += "\n" + Word(Gathered) + Word(Words::Colon) + AsText(AcquisitionNum);
	// Left out when nothing was worn, while TeamReport then says that there was none.
	if (!EquipWearNum.empty()) text += "\n" + WearText(EquipWearNum);
	if (ThriftyTriggerTimes > 0) text += Format(Word(SparedTimes), ThriftyTriggerTimes);
	return text + "\n" + FindsLine(proplist);
}

std::string AcquisitionEventRecords::TeamReport() const {
	// Has a fixed set of lines, with the outcome last. Report puts the outcome first.
	return Join({Word(Gathered) + Word(Words::Colon) + AsText(AcquisitionNum),
	             Word(DurabilityUsed) + WearText(EquipWearNum), Word(HealthUsed) + AsText(HpDecreaseNum),
	             Word(WoundsTaken) + AsText(OuterInjuryAddNum), FindsLine(proplist),
	             AcquisitionIsFinsh ? Word(TeamDone) : Word(TeamInterrupted) + FailResult},
	            "\n");
}
