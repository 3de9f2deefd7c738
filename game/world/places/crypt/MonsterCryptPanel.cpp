/*
 * Shows the storey that comes next in the crypt, the band of ten in which it lies and the two
 * sides of the fight, and leads to the fight, the monster list and the gathered rewards. All of it
 * is drawn by Init from the level in the player's record. Frame compares that level with the one
 * last drawn and runs Init again when a fight has changed it.
 */
#include "game/world/places/crypt/MonsterCryptPanel.h"

#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/places/crypt/CryptMonsterInfoPanel.h"
#include "game/world/places/crypt/HangUpModule.h"
#include "game/world/places/crypt/HangUpPanel.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/pet_def.h"

COMPONENT_NAME(MonsterCryptPanel)
SCREEN(MonsterCryptPanel, .places = {{"DeadPanel", "OpenEnergyDetectionPanel"}})

namespace {

constexpr int StoreysInBand = 10;
enum : int {
	NeedsNetwork = 843,
	Offline1 = 844,
	Offline2 = 845,
	Offline3 = 846,
	Offline4 = 847,
	CryptTitle = 848,
	NobodyLeft = 5300
};

int Level() { return PlayerData::Me->monsterCryptInfo->Lv; }

void Inform(std::string text) {
	if (auto info = Open<ShowHintInfoPanel>()) info->Init(Word(CryptTitle), std::move(text));
}

} // namespace

void MonsterCryptPanel::Created() {
	ClosesOn({"Ret", "Cancel", "TopHint/True"});
	OnClick("Fight", [] { Bosses::Fight(HangUpModule::CreateGuardian(), Bosses::OfCrypt); });
	OnClick("MonsterList", [] { Open<CryptMonsterInfoPanel>(); });
	OnClick("HangUp", [] {
		// Asked before the panel opens, since opening it already pays out and starts a new period.
		if (!Network::Reachable()) return Inform(Word(NeedsNetwork));
		Open<HangUpPanel>();
	});
	Uncovered::screens->Add(*this, [this] { ShowFighters(); }); // before a fight he may choose another pet
	Init();
}

void MonsterCryptPanel::FirstFrame() {
	// Gathering that already runs is left alone, as starting it again would drop the time counted
	// so far. Without a network it does not start, and the player is told so.
	if (HangUpModule::IsGathering()) return;
	if (Network::Reachable()) return HangUpModule::GatherFromNow();
	Inform(
	    Join({Word(Offline1), InRed("<size=25>" + Word(Offline2) + "</size>"), Word(Offline3), Word(Offline4)}, "\n"));
}

/// It stays open under a fight.
void MonsterCryptPanel::Frame() {
	if (shownLevel != Level()) Init();
}

void MonsterCryptPanel::Init() {
	// Noted with each drawing, so that Frame stays idle until the level changes again.
	shownLevel = Level();
	ShowStorey();
	ShowBand();
	ShowFighters();
	// At the bottom there is nobody left to fight, so the buttons for it give way to the hint on
	// top.
	bool isAtBottom = Level() >= HangUpModule::Deepest();
	for (const char *part : {"Fight", "Cancel", "MonsterInfo", "MonsterList", "Info/LookAttrib"})
		At(part)->Show(!isAtBottom);
	At("TopHint")->Show(isAtBottom);
	if (isAtBottom) SetWord("Info/MonsterInfo/Num", NobodyLeft);
}

void MonsterCryptPanel::ShowBand() {
	// The integer division finds the storey just before the band. Storey 10 gives 9 / 10 * 10 = 0
	// and cells 1 to 10; storey 11 gives 10 and cells 11 to 20.
	int now = HangUpModule::GetNowLv(), before = (now - 1) / StoreysInBand * StoreysInBand;
	for (int cell = 1; cell <= StoreysInBand; cell++) {
		SetText(Format("Band/{0}/Text", cell), AsText(before + cell));
		At(Format("Band/{0}/Now", cell))->Show(before + cell == now);
	}
}

/// The hero and the pet that fights beside him look to the right, the guardian to the left.
void MonsterCryptPanel::ShowFighters() {
	SetPicture("Hero", SkinInfo::HeroPicture());

	auto pet = PetData::GetFightPet();
	// No pet and a pet without a table row both end in null, which hides the picture.
	auto *kind = pet ? CSV::pet_def::Find(pet->ID) : nullptr;
	At("Pet")->Show(kind);
	if (!kind) return;
	SetPicture("Pet", LoadSprite::GetUnitPicture(kind->res_id()));
	At("Pet")->scale.x = -1; // creatures are drawn facing left
}
