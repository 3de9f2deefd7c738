/*
 * Prepares both sides of an expedition's fight, then starts it or reports that there was none.
 * Each Init stores the callback and the enemy's numbers and ends in ShowLineUp, which builds the
 * fight data, so whatever InitMonsterUnit reads has to be set before that. FightCallback is taken
 * out of its field wherever it is used: it goes either to StartFight or gets NotFought, not both.
 */
#include "game/modes/expedition/AutumnSquarePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/replay/FightMode.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/units/Pet.h"
#include "tables/map_data.h"
#include "tables/pet_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"

COMPONENT_NAME(AutumnSquarePanel)
SCREEN(AutumnSquarePanel, .world = Screen::Still, .isFight = true, .hasMusic = true)

namespace {

constexpr int PetsOfExpedition = 2;
constexpr int GrowingEnemy = 3000006; ///< an event whose monsters grow stronger with each defeat

} // namespace

void AutumnSquarePanel::Created() {
	SquareBase::Created();
	SetText("FightBtn/Text", Word(Words::Fight));
	SetText("BagBtn/Text", Word(Words::Bag));
	OnClick("BagBtn", [] {
		if (auto bag = Open<OutMapBagPanel>()) bag->SetBagState(OutMapBagPanel::BeforeFight);
	});

	Records<Pet> &pets = OutMapSystem::Instance->outBackpack.petList;
	// `pets` refers to the backpack's own list, so pets without a row in pet_def leave the
	// backpack itself and not just this view.
	std::erase_if(pets, [](const auto &pet) { return !CSV::pet_def::Find(pet->ID); });
	PetList = &pets;
}

// Who is fought

void AutumnSquarePanel::Init(int MapDataID, FightEnd callback) {
	auto *place = CSV::map_data::Get(MapDataID);
	// A missing row gives event 0. If there is no such event either, `gather` becomes 0 and no
	// monsters are put up.
	FightEvent(place ? ToInt(place->name()) : 0, PetProjectionType::新副本秋天, NewFightType::新副本秋天,
	           std::move(callback));
}

void AutumnSquarePanel::Init(int MapDataID, std::vector<float> factors, FightEnd callback) {
	auto *place = CSV::map_data::Get(MapDataID);
	// Must be set before FightEvent, which already builds the weakened enemy by way of ShowLineUp.
	weakened = std::move(factors);
	FightEvent(place ? ToInt(place->name()) : 0, PetProjectionType::新副本沼泽, NewFightType::新副本沼泽,
	           std::move(callback));
}

void AutumnSquarePanel::Init_EventID(int event, FightEnd callback, bool mayLeave) {
	FightEvent(event, PetProjectionType::新副本沼泽, NewFightType::新副本沼泽, std::move(callback));
	// Has to follow FightEvent, whose ShowLineUp hides the button for every line-up but the
	// trial's.
	At("Ret")->Show(mayLeave);
}

void AutumnSquarePanel::FightEvent(int id, PetProjectionType lineUpKey, NewFightType fightType, FightEnd callback) {
	FightCallback = std::move(callback);
	EventID = id;
	auto *event = CSV::survive_instance_event::Get(id);
	auto *monster = event ? CSV::survive_monster_def::Get(event->event_target()) : nullptr;
	gather = monster ? monster->monster_type_para() : 0;
	projectionType = lineUpKey;
	newFightType = fightType;
	lineUp.PetLimitNum = PetsOfExpedition;
	PutStrongestFirst();
	ShowLineUp();
}

void AutumnSquarePanel::Init_Common(int ID, int gatherID, PetProjectionType lineUpKey, NewFightType fightType,
                                    FightEnd callback, std::vector<int> AstrictPetIDs, bool IsShowHero,
                                    int GroupMonsterGrowID, int GroupMonsterGrowLv, int petLimitnum) {
	FightCallback = std::move(callback);
	EventID = ID;
	gather = gatherID;
	growID = GroupMonsterGrowID;
	projectionType = lineUpKey;
	newFightType = fightType;
	lineUp.PetLimitNum = petLimitnum;
	if (!AstrictPetIDs.empty() && AstrictPetIDs[0] > 0) InitAstrictPetID(std::move(AstrictPetIDs));
	// Takes the place of the backpack's pets, which Created() has set. It must happen before
	// ShowLineUp builds the fight data.
	PetList = &PlayerData::GetPetHouse();
	IsNeedLoadlineup = false;
	if (!IsShowHero) heroPart = HeroPart::Absent;
	ShowLineUp();
	At("MonsterLv")->Show(GroupMonsterGrowLv >= 1);
	SetText("MonsterLv", Word(Words::LevelIs) + AsText(GroupMonsterGrowLv));
}

void AutumnSquarePanel::ShowLineUp() {
	bool isTrial = projectionType == PetProjectionType::小红龙试炼;
	At("Ret")->Show(isTrial);
	Find<Image>("Ground")->sprite = LoadSprite::GetNewFightType(FightMode::For(newFightType).backdrop());
	At("Level")->Show(false);
	At("BagBtn")->Show(!isTrial && projectionType != PetProjectionType::陷阱挑战);
	InitFightData();
	if (newFightData->MonsterSquareDic.empty()) GiveUp();
}

void AutumnSquarePanel::InitMonsterUnit() {
	newFightData->IsAddAttribLvPara = EventID == GrowingEnemy;
	newFightData->GroupMonsterGrowID = growID;
	// A `gather` of 0 adds nobody. ShowLineUp then finds the enemy's side empty and gives up.
	if (gather > 0) NewFightTypeModule::InitMonsterUnit_2(*newFightData, gather, weakened, -1);
}

// The fight, or none

void AutumnSquarePanel::OnClickFightBtn() {
	if (!IsHaveHeroUnit()) return Toast(Words::NobodyFights);
	Commit();
	LoadPanel::ClosePanel("OutMapEventPanel");
	// The field is null afterwards, so OnClose does not report NotFought for a fight that has
	// begun.
	StartFight(EventID, newFightType, 1, std::exchange(FightCallback, nullptr));
}

void AutumnSquarePanel::OnClose() {
	SquareBase::OnClose();
	// Emptied before the call, so a callback that leads back here is not run twice.
	if (auto callback = std::exchange(FightCallback, nullptr)) callback(NotFought);
}

void AutumnSquarePanel::GiveUp() {
	Log::Error(Format("GatherID={0}", gather));
	// Tells the callback NotFought at once. If OnClose runs again later, it finds no callback
	// left.
	OnClose();
}
