/*
 * Takes a snare from its first opening to a free slot. Begin makes the draws that are still due
 * and tells the stage. For a pet that runs, DrawMiniGame, CountTry and WinBack follow; KeepPet,
 * TakeFailDrops or Finish ends the result, and DismissBoss ends one that went on to a boss.
 * Progress lies in the Snares record, and NowClickTrapID names its slot in the meantime.
 */
#include "game/pets/snares/SnareResults.h"

#include "engine/base/Random.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/minigames/CommonTurntablePanel.h"
#include "game/pets/snares/BuddyCabinCapturePanel.h"
#include "game/pets/snares/PetSnares.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdDropPanel.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/pet_catch_def.h"
#include "tables/pet_def.h"

namespace {

enum : int { TakeForAnAdvert = 3373, FoundOnTheWay = 3389 };

int &FinishedResults() { return PlayerData::Me->explorationSchedule->SnaresCaptureTimes; }

bool HoldsPet(const Snares &snares) { return !snares.PetList.empty() && CSV::pet_def::Find(snares.PetList[0]->ID); }

bool MakesSense(const Snares &snares) {
	// The comparisons need Set to stay the lowest state and BossCalled the highest.
	if (!CSV::pet_catch_def::Find(snares.ID) || snares.StateID < Snares::Set || snares.StateID > Snares::BossCalled)
		return false;
	// No pet is fine up to Reaped, but later states need one. A pet whose species is not in
	// pet_def fails in every state.
	return HoldsPet(snares) || (snares.StateID <= Snares::Reaped && snares.PetList.empty());
}

/// What was drawn or won must outlast a game that is killed.
void SaveSoon() {
	if (TimeSchedule::Me) TimeSchedule::Me->NeedSaveFile();
}

void FreeSlot(int trapID) {
	SaveSoon();
	// Whoever still holds the shared pointer from SnareSlots::Find can go on reading the snare
	// after this.
	AllSnares().PlaceSnaresDic.Erase(AsText(trapID));
	AllSnares().NowClickTrapID = 0;
	if (BuddyCabinCapturePanel::Me) BuddyCabinCapturePanel::Me->InitUp();
}

void Give(const Records<PropInfo> &items) {
	for (const auto &item : items) {
		DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::捕捉);
		if (item->Type != PropType::HeroAttribute) DropModule::ShowHint(item->Type, item->ID, item->Num);
	}
}

} // namespace

SnareResults::Stage SnareResults::Begin(int trapID) {
	auto snares = SnareSlots::Find(trapID);
	if (!snares || !MakesSense(*snares)) {
		Log::Warning("the snare in slot {0} is missing or damaged", trapID);
		FreeSlot(trapID);
		return Stage::Gone;
	}
	AllSnares().NowClickTrapID = trapID;
	SaveSoon();
	// Each draw is made only in the state before it, so a snare that comes back with its escape
	// decided skips both.
	if (snares->StateID == Snares::Set) PetData::SnaresReaped(*snares);
	if (snares->PetList.empty()) return Stage::Empty;
	if (snares->StateID == Snares::Reaped) PetData::PetIsRun(*snares);
	return snares->StateID == Snares::BossCalled ? Stage::Boss : Stage::Caught;
}

bool SnareResults::GetsSecondChance() { return FinishedResults() >= 1; }

std::optional<SnareResults::MiniGame> SnareResults::DrawMiniGame(Snares &snares) {
	auto *row = CSV::pet_catch_def::Get(snares.ID);
	int count = row ? row->widget_type().size() : 0;
	if (count < 1) return {};
	// The number is kept counting from 1, and anything outside 1..count means that a game must be
	// drawn.
	bool isNew = snares.MiniGame < 1 || snares.MiniGame > count;
	if (isNew) {
		// The widget_rand values are rising limits, not single chances: with 3000, 7000 and 10000
		// a draw of 4500 stops at index 1 and is kept as 2. A draw beyond the last limit takes the
		// first game.
		int draw = Random::Range(0, 10000), index = 0;
		while (index < count && draw >= row->widget_rand()[index]) index++;
		snares.MiniGame = index == count ? 1 : index + 1;
	}
	int index = snares.MiniGame - 1;
	MiniGame game{row->widget_type()[index], row->widget_para1()[index], row->widget_para2()[index]};
	// Drawn together with the game and kept in the snare, so opening the wheel again does not
	// change where it wins.
	if (isNew && game.type == MiniGame::Turntable)
		snares.WinningSpin = MiniGame_Common::CommonTurntablePanel::DrawWinningSpin(game.para1);
	game.winningSpin = snares.WinningSpin;
	game.spins = snares.Spins;
	SaveSoon();
	return game;
}

bool SnareResults::HasTryLeft(const Snares &snares) {
	constexpr int MostTries = 2;
	return snares.MiniGameTries < MostTries;
}

void SnareResults::CountTry(Snares &snares, bool isPaidFor) {
	// Two unpaid starts use up both tries. A paid one sets the count back to 1, which leaves one
	// more.
	snares.MiniGameTries = isPaidFor ? 1 : snares.MiniGameTries + 1;
	SaveSoon();
}

void SnareResults::WinBack(Snares &snares) {
	snares.petIsRun = false;
	SaveSoon();
}

bool SnareResults::KeepPet(int trapID) {
	auto snares = SnareSlots::Find(trapID);
	// A snare whose boss was called is in another state, so its pet is not given a second time.
	if (!snares || snares->StateID != Snares::EscapeDecided || snares->petIsRun || !HoldsPet(*snares)) return false;
	PlayerData::Me->eventHappenTimes->GetPetBySnareTimes++;
	DropModule::AddDropProp(PropType::Pet, snares->PetList[0]->ID, 1, DropPropWay::捕捉);
	Give(PetData::SnaresExtraDrop(*snares));
	SaveSoon();
	// The slot stays taken for the boss, and DismissBoss frees it later.
	if (PetData::PetIsCallBoss(*snares)) return true;
	Finish(trapID);
	return false;
}

void SnareResults::TakeFailDrops(int trapID) {
	auto snares = SnareSlots::Find(trapID);
	if (!snares) return;
	Give(PetData::SnaresFailDrop(*snares));
	Finish(trapID);
}

void SnareResults::OfferFailDrops(const Snares &snares) {
	if (auto offer = Open<AdDropPanel>())
		offer->Init(PetData::SnaresFailDrop(snares), Word(FoundOnTheWay), Word(TakeForAnAdvert), nullptr);
}

void SnareResults::Finish(int trapID) {
	FinishedResults()++;
	FreeSlot(trapID);
}

// FreeSlot sets NowClickTrapID to 0, so a second call acts on slot 0, the number with which a
// scene says that it has no slots.
void SnareResults::DismissBoss() { FreeSlot(AllSnares().NowClickTrapID); }
