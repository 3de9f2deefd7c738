/*
 * Runs the show boxes on a single saved dictionary, Boxes(), keyed by the box id as text: no entry
 * means locked, 0 means open and empty, and another number is the artifact inside. Open writes the
 * 0 and Place replaces it, so a box passes through the two in that order. The attribute sums read
 * the same entries and count filled boxes only.
 */
#include "game/modes/forever_equipment/ArtifactShowModule.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/WorldRecords.h"
#include "tables/artifact_show_def.h"
#include "tables/maintask_def.h"

#include <algorithm>

static Counts &Boxes() { return PlayerData::Me->ArtifactShowDic; }

namespace {

enum Conditions { Never, TaskPassed, Always };

// The task must lie behind the player: a parameter of 120 is met from TaskID 121 on. Types other
// than these two are never met.
bool IsMet(const CSV::artifact_show_def &box, int condition) {
	int type = box.unlocking_type()[condition];
	return type == Always ||
	       (type == TaskPassed && box.unlocking_type_para1()[condition] < PlayerData::Me->mainTaskInfo->TaskID);
}

// Adds up the effects of filled boxes whose receptor is the receiver or 3, which stands for both.
// The attribute is kept as a float in the table, hence the truncation before comparing.
float Sum(int receiver, int attribute) {
	constexpr int Attribute = 1, Both = 3;
	float sum = 0;
	for (auto &[key, artifact] : Boxes()) {
		auto *box = artifact ? CSV::artifact_show_def::Find(ToInt(key)) : nullptr;
		if (!box || (box->receptor() != receiver && box->receptor() != Both)) continue;
		for (int i = 0; i < box->effect_id().size(); i++)
			if (box->effect_id()[i] == Attribute && Truncate(box->effect_para1()[i]) == attribute)
				sum += ArtifactShowModule::BonusOf(*box, i);
	}
	return sum;
}

} // namespace

float ArtifactShowModule::GetHeroAddAttrib(int AttribID) { return Sum(1, AttribID); }
float ArtifactShowModule::GetPetAddAttrib(int AttribID) { return Sum(2, AttribID); }

// Grows by effect_para3 with each star: 5 and 2 at 3 stars make 11, which a maximum of 10 cuts to
// 10. A maximum of 0 or less sets no bound.
float ArtifactShowModule::BonusOf(const CSV::artifact_show_def &box, int effect) {
	float value = box.effect_para2()[effect] +
	              box.effect_para3()[effect] * float(ArtifactModule::GetArtifactStarByID(box.artifact_id()));
	float most = box.effect_max()[effect];
	return most > 0 ? std::min(value, most) : value;
}

ArtifactShowModule::State ArtifactShowModule::StateOf(int box) {
	int *artifact = Boxes().Find(AsText(box));
	return !artifact ? Locked : *artifact ? Filled : Empty;
}

// All conditions must hold together; a box without conditions counts as unlocked.
bool ArtifactShowModule::BoxIsUnLock(const CSV::artifact_show_def &box) {
	for (int i = 0; i < box.unlocking_type().size(); i++)
		if (!IsMet(box, i)) return false;
	return true;
}

bool ArtifactShowModule::OpensItself(const CSV::artifact_show_def &box) {
	return !box.unlocking_type().empty() && box.unlocking_type()[0] == Always;
}

std::string ArtifactShowModule::GetConditionDesc(const CSV::artifact_show_def &box) {
	enum { StoryTask = 11540 };
	std::vector<std::string> lines;
	for (int i = 0; i < box.unlocking_type().size(); i++) {
		std::string line;
		if (box.unlocking_type()[i] == Never) line = Word(Words::NotOpenYet);
		if (box.unlocking_type()[i] == TaskPassed)
			if (auto *task = CSV::maintask_def::Get(box.unlocking_type_para1()[i]))
				line = Format(Word(StoryTask), task->id(), DescFormat::GetDesc(task->task_name()));
		lines.push_back(line + (IsMet(box, i) ? Word(Words::IsMet) : InRed(Word(Words::IsNotMet))));
	}
	return Join(lines, "\n");
}

bool ArtifactShowModule::Open(const CSV::artifact_show_def &box) {
	// Demanding the locked state keeps a second call from setting a filled box back to 0.
	if (StateOf(box.id()) != Locked || !BoxIsUnLock(box)) return false;
	Boxes()[AsText(box.id())] = 0;
	return true;
}

bool ArtifactShowModule::Place(const CSV::artifact_show_def &box) {
	if (StateOf(box.id()) != Empty || !ArtifactModule::Owned(box.artifact_id())) return false;
	Boxes()[AsText(box.id())] = box.artifact_id();
	return true;
}

bool ArtifactShowModule::HasNews(const CSV::artifact_show_def &box) {
	switch (StateOf(box.id())) {
	// A box that opens by itself asks nothing of the player, so it is no news while locked.
	case Locked: return !OpensItself(box) && BoxIsUnLock(box);
	case Empty: return bool(ArtifactModule::Owned(box.artifact_id()));
	default: return false;
	}
}

bool ArtifactShowModule::IsShowRedPoint() {
	return !WorldRecords::Progress().IsLookArtifactShow ||
	       std::ranges::any_of(CSV::artifact_show_def::ms_table, HasNews);
}
