/*
 * Lets the player line up for an island or for its queue, and starts the fight once the service
 * agrees. Init resets the shared formation and prepares the defenders' island. The fight button
 * sends the request, and BeginFight runs only after an answer that Refusals::MayFight accepts.
 * BeginFight leaves the formation and the island in IslandsPlunder::Instance, from where the
 * settle panel later takes the island.
 */
#include "game/modes/islands/fight/IslandsPlunderSquarePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/islands/IslandRefusals.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/units/PetData.h"
#include "tables/island_def.h"

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderSquarePanel)
SCREEN(IslandsPlunderSquarePanel, .hidesHealth = true, .hasMusic = true)

void IslandsPlunderSquarePanel::Created() {
	SquareBase::Created();
	TalkingDataMoudle::GameMonitorByKeyValuePair("群岛掠夺", "进入布阵界面", "*");
}

void IslandsPlunderSquarePanel::Init(std::shared_ptr<Island> target, ChallengeType type) {
	island = std::move(target);
	challengeType = type;
	// Drops the formation of an earlier fight; BeginFight stores the new one.
	IslandsPlunder::Instance->battleFormation = {};
	IslandsPlunder::Instance->InitPet(island.get());
	if (!island->Row()) Log::Error("关卡不存在");
	newFightType = NewFightType::群岛掠夺;
	projectionType = PetProjectionType::群岛掠夺;
	isFullHP = true;
	heroPart = HeroPart::Removable;
	lineUp.PetLimitNum = 5;
	InitFightData();
	SetText("Level", island->Name());
}

// A formation that came with the island goes before the monsters of its table row. The dictionary
// is cleared first because this runs again in BeginFight, and defenders of the earlier run must
// not remain.
void IslandsPlunderSquarePanel::InitMonsterUnit() {
	newFightData->MonsterSquareDic.Clear();
	if (!island->battleFormation.IsNull())
		PVPModule::AnalysisSquareData_2(*newFightData, island->battleFormation);
	else if (island->Row())
		NewFightTypeModule::InitMonsterUnit_2(*newFightData, island->Row()->monster_id(), {}, -1);
	NewFightUnitCode::InitMonsterMatrix(*newFightData);
}

bool IslandsPlunderSquarePanel::IsListed(const Pet &pet) const { return SquareBase::IsListed(pet) && pet.unitListShow; }

// A pet that the base class would list, but whose unitListShow is off, is taken to stand on
// another island, and that becomes the reason given. Otherwise the base class gives its own.
int IslandsPlunderSquarePanel::WhyNobodyElse() const {
	constexpr int OnOtherIslands = 17820;
	bool isAnybodyAway =
	    std::ranges::any_of(*PetList, [this](auto &pet) { return SquareBase::IsListed(*pet) && !pet->unitListShow; });
	return isAnybodyAway ? OnOtherIslands : SquareBase::WhyNobodyElse();
}

void IslandsPlunderSquarePanel::OnClickFightBtn() {
	constexpr int TooLate = 2967;
	if (!IsHaveHeroUnit()) return Toast(Words::NobodyFights);
	// The queue can close while the player is still arranging his line-up, so this is asked at the
	// click.
	if (IsForQueue(challengeType) && !island->TakesCandidates()) {
		Toast(TooLate);
		return OnClose();
	}
	// The island is captured by itself because the answer may come after the screen has closed;
	// self is tested before each use for the same reason.
	auto answered = [self = Ref(this), island = island](const Json &answer) {
		// Taken and saved before self is looked at, so what the answer tells is kept even without
		// the screen.
		IslandsPlunder::Instance->Take(*island, answer);
		PurchaseDropModule::SaveNow();
		if (self && Refusals::MayFight(answer)) return self->BeginFight(answer);
		if (!Refusals::MayFight(answer)) Refusals::Tell(answer);
		if (self) self->OnClose();
	};
	IslandsPlunder::Instance->OccupyIsland(island->id, challengeType, Json::Array(), answered);
}

void IslandsPlunderSquarePanel::BeginFight(const Json &answer) {
	Commit();
	// The answer has just been taken into the island and may have brought another formation, so
	// the defenders are built anew.
	InitMonsterUnit();
	DailyBuff::DailyBuffModule::InitUnitDailyBuff(*newFightData);
	NewFightSkillModule::SetFightData(newFightData);
	PetData::SaveOtherPetProjectionData(projectionType,
	                                    {"IslandsPlunder", AsText(island->id), AsText(island->plunderUserID)});
	IslandsPlunder::Instance->battleFormation = IslandsPlunder::GetBattleFormation();
	// Empty cells have no pet, and an island already on a pet's list is not added twice.
	for (const auto &[pet, cell, size] : lineUp.All())
		if (pet && !std::ranges::count(pet->islandList, island->id)) pet->islandList.push_back(island->id);
	PetData::PetAllDownByType(projectionType);
	IslandsPlunder::Instance->currentFightIsland = island;
	LoadPanel::ClosePanel("IslandsPlunderSerchPanel");
	if (IsForQueue(challengeType)) TalkingDataMoudle::GameMonitorByKeyValuePair("群岛掠夺", "参与候补", "*");
	// The challenge type travels through the fight as a plain number; the report and the settle
	// screen cast theirs back from otherPara.
	StartFight(0, newFightType, 1, nullptr, {}, int(challengeType));
}

Vec3 IslandsPlunderSquarePanel::GetGuidePosition(int GuideID) const {
	return GuideID == 3005 ? PositionOf(At("Ret")) : PositionOf({});
}

} // namespace IslandsPlunder
