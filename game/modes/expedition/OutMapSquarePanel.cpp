/*
 * Prepares a formation fight, for an outing or for an expedition, and starts it. Init sets the
 * kind of trip, loads the monsters, and lets TakePlaces put the living companions on the board;
 * Apply writes the places back to the pets and into the fight data. The kind of trip decides which
 * pet slots, arranged flag and place key are used, so it has to be set before anything else asks
 * for them. The end callback is handed over to the fight on an expedition, or told NotFought when
 * the screen closes first.
 */
#include "game/modes/expedition/OutMapSquarePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/campaign/outings/HerdFights.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/replay/views/FormationBoard.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/modes/expedition/FightPropModule.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/units/RaceInfo.h"
#include "game/world/MapIds.h"
#include "tables/instance_event_def.h"
#include "tables/monster_def.h"
#include "tables/pet_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"

#include <algorithm>
#include <array>

COMPONENT_NAME(OutMapSquarePanel)
SCREEN(OutMapSquarePanel, .isFight = true, .hasMusic = true)

namespace {

enum : int {
	InARow = 803,
	AtMost = 804,
	Times = 805,
	Rules = 2563,
	RulesOfLongWays = 18441,
	DownUntilHome = 15520,
	WhatHelpsHow = 15523,
	HelpsInHand = 17800
};
constexpr int MapOfProps = 100000; ///< only there items help in a fight
constexpr ItemKind UsedTorch{PropType::Equipment, 100003};

GoOutConfigurationData &Outing() { return *GameInfoData::Me->goOutConfigurationData; }

/// In the hand it helps without being used up.
bool HoldsTorch() { return HeroInfo::EquipArray()[0].ID == UsedTorch.id; }

/// Layouts name the items by type, id and count: "1_10213_1".
PropInfo ItemOf(const NodeRef &entry) {
	auto parts = Split(entry->name, "_");
	// Makes the three reads below valid for a name with fewer parts, and drops parts beyond the
	// third.
	parts.resize(3);
	return {.ID = ToInt(parts[1]), .Type = ToInt(parts[0]), .Num = ToInt(parts[2])};
}

} // namespace

// Whom the player leads

Records<Pet> &OutMapSquarePanel::Slots() const {
	return IsExpedition() ? OutMapSystem::Instance->outBackpack.petList : Outing().PetList;
}

bool &OutMapSquarePanel::IsArranged() const {
	return IsExpedition() ? OutMapSystem::Instance->outBackpack.PetIsPort : Outing().PetIsPort;
}

PetProjectionType OutMapSquarePanel::LineUpKey() const {
	return IsExpedition() ? PetProjectionType::新副本 : PetProjectionType::外出布阵;
}

/// Those who have a place keep it. Newcomers, and whoever would stand on another, get one.
void OutMapSquarePanel::TakePlaces() {
	// On an expedition the hero takes part without condition; on an outing it depends on his own
	// flag, and without it he gets no place.
	bool heroFights = IsExpedition() || PlayerData::GetHero()->IsCanSceneMapFight;
	heroPart = heroFights ? HeroPart::Fixed : HeroPart::Absent;
	party.clear();
	std::ranges::copy_if(Slots(), std::back_inserter(party),
	                     [](const auto &pet) { return pet->ID > 0 && pet->Hp > 0; });
	lineUp.Clear(true);
	// Old places are read only if this party was arranged before. Otherwise the board stays empty
	// and ArrangeParty places them all.
	if (IsArranged()) {
		if (heroFights) lineUp.Put(nullptr, {Outing().HeroX, Outing().HeroY});
		for (const auto &pet : party)
			if (const std::string *place = pet->ProjectionDataDic->Find(KeyOf(LineUpKey())))
				lineUp.Put(pet, BoardCell::Read(*place));
	}
	std::vector<Member> best(party.begin(), party.end());
	// Compares awakenLv first, then StarStrengthenLV, then StarLv, highest first: 1, 0, 3 comes
	// before 0, 5, 5. Equals keep the order of their slots. The list holds no hero, so each member
	// can be read as a pet.
	std::ranges::stable_sort(best, std::greater<>(), [](const Member &pet) {
		return std::array{pet->awakenLv, pet->StarStrengthenLV, pet->StarLv};
	});
	lineUp.ArrangeParty(best, heroFights);
	IsArranged() = true;
}

void OutMapSquarePanel::Apply() {
	// Built anew each time, or pets from an earlier arrangement would stay in the fight.
	newFightData->UnitList.clear();
	for (const auto &[pet, cell, size] : lineUp.All()) {
		// An entry without a pet is the hero. His place is kept in the outing's data for
		// expeditions too, and TakePlaces reads it from there.
		if (!pet) {
			Outing().HeroX = cell.column;
			Outing().HeroY = cell.line;
			continue;
		}
		pet->NewFightColumnNum = cell.column;
		pet->NewFightStartPoint = cell.line;
		pet->NewFightSzie = size;
		// Stored under the same key that TakePlaces reads, so outings and expeditions each
		// remember their own places.
		pet->ProjectionDataDic[KeyOf(LineUpKey())] = cell.Text();
		newFightData->UnitList.push_back(pet);
	}
	newFightData->HeroUnitInfo = HeroPlace();
	NewFightTypeModule::InitHeroUnit_2(*newFightData, false, NewFightType::其他);
}

/// Those companions who have fallen on this outing, and are missing here.
std::string OutMapSquarePanel::WhoIsDown() const {
	std::vector<std::string> names;
	for (const auto &pet : Slots())
		if (auto *kind = pet->ID > 0 && pet->Hp <= 0 ? CSV::pet_def::Get(pet->ID) : nullptr)
			names.push_back(DescFormat::GetDesc(kind->pet_name()));
	return names.empty() ? "" : Format(Word(DownUntilHome), Join(names, Punctuation::Also()));
}

// Whom he meets

int OutMapSquarePanel::MonsterGather() const {
	if (IsExpedition()) {
		auto *event = CSV::survive_instance_event::Get(EventID);
		auto *monster = event ? CSV::survive_monster_def::Get(event->event_target()) : nullptr;
		return monster ? monster->monster_type_para() : 0;
	}
	auto *event = CSV::instance_event_def::Get(EventID);
	auto *monster = event ? CSV::monster_def::Get(event->event_target()) : nullptr;
	return monster ? monster->monster_gather_id() : 0;
}

int OutMapSquarePanel::MonsterMaxNum() const {
	constexpr int OfHerd = 2; // an event_happen_type
	auto *event = CSV::instance_event_def::Find(EventID);
	const RaceModelInfo *troop = event && event->event_happen_type() == OfHerd ? HerdFights::Troop(EventID) : nullptr;
	// A herd of 5 allows up to 5 fights in a row. An event of another type, a missing troop or a
	// number below 1 gives 1, so the range in Init is never empty.
	return troop ? std::max(troop->Num, 1) : 1;
}

// Opening and leaving

void OutMapSquarePanel::Created() {
	LineUpScreen::Created();
	isParty = true;
	At("Level")->Show(false);
	fights = Find<CountControl>("Fights/Count");
	SetText("Fights/Title", Word(InARow));
	SetText("Fights/Times", Word(Times));
}

void OutMapSquarePanel::Init(int event, ScenarioType type, FightEnd callback) {
	EventID = event;
	// Has to precede the calls below, since IsExpedition reads it.
	scenarioType = type;
	fightEndCallback = std::move(callback);
	int map = PlayerData::GetHero()->MoveState.MapID;
	bool hasProps = IsExpedition() && map == MapOfProps;
	Find<Image>("Ground")->sprite = LoadSprite::GetNewFightType(!IsExpedition()          ? "NewFight_2"
	                                                            : map == MapIds::LavaMap ? "NewFight_4"
	                                                                                     : "NewFight_3");
	At("Fights")->Show(!IsExpedition());
	At("UseProp")->Show(hasProps);
	std::string rules = IsExpedition() && !hasProps ? Word(RulesText()) : ""; // there is nothing to choose
	// The fallen are added here only when there are rules to show; on outings they stand in a
	// field of their own.
	if (std::string down = rules.empty() ? "" : WhoIsDown(); !down.empty()) rules += "\n\n" + down;
	SetText("Rules", rules);
	SetText("Effects", hasProps ? Word(WhatHelpsHow) : "");
	if (hasProps) InitUseProp();
	if (IsExpedition()) {
		// Either preparation runs before TakePlaces, which chooses the party by the pets' Hp.
		PetData::NewMapPetUp();
	} else {
		PetData::OutPetUp();
		SetText("Down", WhoIsDown());
		fights->SetRange(1, MonsterMaxNum());
		SetText("Fights/Most", Word(AtMost) + AsText(MonsterMaxNum()));
	}

	newFightData = std::make_shared<NewFightData>();
	newFightType = IsExpedition() ? NewFightType::新副本 : NewFightType::外出;
	if (int gather = MonsterGather()) NewFightTypeModule::InitMonsterUnit(*newFightData, gather);
	// Without monsters there is no fight: OnClose tells the callback NotFought, and no place is
	// touched.
	if (newFightData->MonsterSquareDic.empty()) {
		Log::Error("GatherID=0");
		return OnClose();
	}
	TakePlaces();
	// A pointer to the member, so the list stays valid as long as the panel does.
	PetList = &party;
	board->showsHp = true;
	Begin();
}

/// In the winter companions begin each fight whole, elsewhere not before they have been at home.
int OutMapSquarePanel::RulesText() const {
	return IsExpedition() && PlayerData::GetHero()->MoveState.MapID == MapOfProps ? Rules : RulesOfLongWays;
}

void OutMapSquarePanel::OnClose() {
	LineUpScreen::OnClose();
	// Once an expedition fight has started the callback is no longer here, so closing the screen
	// does not report NotFought as well.
	if (auto callback = std::exchange(fightEndCallback, nullptr)) callback(NotFought);
}

void OutMapSquarePanel::OnClickFightBtn() {
	if (!IsHaveHeroUnit()) return Toast(Words::NobodyFights);
	if (!IsExpedition()) return StartFight(EventID, newFightType, fights->CountInRange());
	// Two lists, because a torch in the hand helps in the fight but must not be taken from the
	// pack: it joins used, while ticked alone is deleted later.
	Records<PropInfo> ticked = TickedProps(), used = ticked;
	if (HoldsTorch())
		used.push_back(std::make_shared<PropInfo>(PropInfo{.ID = UsedTorch.id, .Type = UsedTorch.type, .Num = 1}));
	// The effects go into the fight data, so this has to happen before the fight starts.
	for (const auto &prop : used) FightPropModule::UseFightProp(prop->Type, prop->ID, *newFightData);
	// They leave the pack with the end of the fight: if the game is killed before, it was not fought.
	auto ended = [ticked, callback = std::exchange(fightEndCallback, nullptr)](int result) mutable {
		// Swapped for an empty list, so that running this again would delete nothing more.
		for (const auto &prop : std::exchange(ticked, {}))
			OutMapSystem::Instance->outBackpack.DeleteProp(prop->Type, prop->ID, prop->Num);
		if (callback) callback(result);
	};
	LoadPanel::ClosePanel("OutMapEventPanel");
	StartFight(EventID, newFightType, 1, ended, std::move(used));
}

// Items that help

void OutMapSquarePanel::InitUseProp() {
	for (const NodeRef &entry : At("UseProp")->Children()) {
		PropInfo item = ItemOf(entry);
		entry->Find<Text>("Text")->text = Format("{0} ({1}/1)", PropModule::GetPropName(item.Type, item.ID),
		                                         OutMapSystem::Instance->outBackpack.GetPropCount(item.Type, item.ID));
		entry->At("Mark")->Show(false);
		entry->Find<Button>("")->click.Set([this, entry] { OnClickUsePropItem(entry); });
	}
}

void OutMapSquarePanel::OnClickUsePropItem(NodeRef entry) {
	NodeRef mark = entry->At("Mark");
	PropInfo item = ItemOf(entry);
	// Taking a mark off always works; setting one needs at least one such item in the bag. A torch
	// that is missing there because it is in the hand gets its own message.
	if (!mark->Shown() && OutMapSystem::Instance->outBackpack.GetPropCount(item.Type, item.ID) < 1)
		return Toast(ItemKind{item.Type, item.ID} == UsedTorch && HoldsTorch() ? int(HelpsInHand)
		                                                                       : int(Words::NoneToPlace));
	mark->Show(!mark->Shown());
}

Records<PropInfo> OutMapSquarePanel::TickedProps() const {
	Records<PropInfo> ticked;
	// The marks count only where the list of items is shown.
	if (!At("UseProp")->Shown()) return ticked;
	for (const NodeRef &entry : At("UseProp")->Children()) {
		PropInfo item = ItemOf(entry);
		// The bag is asked again, because the mark was set earlier: an entry for 1 item is passed
		// over if none is left by now.
		if (entry->At("Mark")->Shown() &&
		    OutMapSystem::Instance->outBackpack.GetPropCount(item.Type, item.ID) >= item.Num)
			ticked.push_back(std::make_shared<PropInfo>(item));
	}
	return ticked;
}
