/*
 * Arranges a line-up that is kept under the key of projectionType, and saves it when the player
 * confirms. InitFightData loads hero and pets into lineUp, has the enemy's side built and then
 * calls Begin. Apply carries lineUp over to the pets' working copy and builds the player's side of
 * newFightData from that. Commit makes the arrangement lasting, and OnClickFightBtn uploads it if
 * IsChanged finds a difference.
 */
#include "game/fight/lineups/SquareBase.h"

#include "engine/base/Json.h"
#include "engine/scene/Node.h"
#include "game/app/Words.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/replay/views/FormationBoard.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"

#include <algorithm>
#include <cmath>

namespace {

enum : int { CommonRules = 2601, AutumnRules = 3003, TournamentRules = 3369 };

auto &HeroPlaces() { return PlayerData::GetHero()->ProjectionDataDic; }

/// In these the units bring their wounds along.
bool KeepsWounds(NewFightType type) {
	using enum NewFightType;
	return type == 野王争霸赛_PVP挑战 || type == 车轮战 || type == 新副本秋天 || type == 新副本沼泽 || type == 博物馆 ||
	       type == 小红龙试炼 || type == 陷阱挑战;
}

std::string Percent(double share) {
	// Rounds to two decimals of a percent: a share of 0.45678 becomes 4567.8, then 4568, then
	// 45.68. Shares outside 0 to 1 are clamped first.
	return Format(" ({0}%)", std::nearbyint(std::clamp(share, 0.0, 1.0) * 10000) / 100);
}

} // namespace

void SquareBase::Created() {
	LineUpScreen::Created();
	heroPart = HeroPart::Fixed;
	SetText("FightBtn/Text", Word(Words::Start));
}

void SquareBase::InitFightData() {
	newFightData = std::make_shared<NewFightData>();
	board->showsHp = KeepsWounds(newFightType);
	// The pets are arranged on a copy of their places, so this has to come before LoadPets, which
	// reads CopyProjectionDataDic.
	PetData::SetCopyPetProjectionData(*PetList, projectionType);
	PetData::SetPetCodeID(*PetList);
	lineUp.Clear(true);
	if (heroPart != HeroPart::Absent) LoadHero();
	if (IsNeedLoadlineup) LoadPets(&Pet::CopyProjectionDataDic, projectionType);
	InitMonsterUnit();
	Begin();
}

void SquareBase::LoadHero() {
	// Puts the starting cell under the key first, so that the next line has a text to read.
	HeroPlaces().Add(KeyOf(projectionType), LineUp::HeroStart().Text());
	lineUp.Put(nullptr, BoardCell::Read(HeroPlaces()[KeyOf(projectionType)]));
}

void SquareBase::Apply() {
	// Takes everybody down before putting up those in lineUp; otherwise a pet just removed from
	// the board would keep its place and get into UnitList below.
	PetData::PVPPetAllDownByType(*PetList, projectionType);
	for (const auto &[pet, cell, size] : lineUp.All())
		if (pet) PetData::PVPPetUp(*pet, projectionType, cell.column, cell.line);
	// A removed hero loses his stored place at once, but a moved one gets his new cell stored in
	// Commit, so until then IsChanged can still see the move.
	if (heroPart == HeroPart::Removable && !lineUp.Find(nullptr)) HeroPlaces().Erase(KeyOf(projectionType));
	newFightData->HeroUnitInfo = HeroPlace();
	PetData::GetPVPPetProjection(newFightData->UnitList, *PetList, projectionType);
	NewFightTypeModule::InitHeroUnit_2(*newFightData, isFullHP, newFightType);
}

bool SquareBase::IsListed(const Pet &pet) const {
	return LineUpScreen::IsListed(pet) && (AstrictPetID.empty() || WorldRecords::Has(AstrictPetID, pet.ID));
}

void SquareBase::ArrangeUnits(const std::vector<Member> &pets) {
	// The hero is placed before the pets are arranged.
	if (heroPart != HeroPart::Absent && MayPlace(nullptr)) lineUp.ArrangeHero();
	LineUpScreen::ArrangeUnits(pets);
}

std::string SquareBase::NameSuffix(const Member &member, FightUnit *unit) const {
	bool isMonster = unit && unit->UnitType == UnitTypes::Monster;
	// In the first of these modes everybody shows the health left, in the second just the
	// monsters; elsewhere monsters get no suffix and the others their combat power. A monster with
	// 30 of 120 Hp shows 25%, one at full health nothing.
	if (newFightType == NewFightType::车轮战 || (isMonster && newFightType == NewFightType::博物馆)) {
		if (isMonster) return unit->Hp < unit->MaxHp ? Percent(double(unit->Hp) / unit->MaxHp) : "";
		double left = HealthLeft(member).value_or(1);
		return left < 1 ? Percent(left) : "";
	}
	if (isMonster) return "";
	int power = unit     ? PVPModule::GetCombat(*newFightData, *unit)
	            : member ? PVPModule::GetCombat(*member, false)
	                     : PVPModule::GetCombat(*PlayerData::GetHero());
	return "    " + AsText(power);
}

std::optional<double> SquareBase::HealthLeft(const Member &member) const {
	// Outside this mode no stored share is read: the answer is full health, or none if isFullHP is
	// off.
	if (newFightType != NewFightType::车轮战) return isFullHP ? std::optional(1.0) : std::nullopt;
	const auto &left = member ? *member->ProjectionHpDataDic : PlayerData::GetHero()->ProjectionHpDataDic;
	const std::string *share = left.Find(KeyOf(PetProjectionType::车轮战));
	// Without an entry the unit counts as unhurt.
	return share ? std::clamp<double>(ToFloat(*share), 0, 1) : 1;
}

int SquareBase::RulesText() const {
	return newFightType == NewFightType::新副本秋天 ? AutumnRules
	       : newFightType == NewFightType::巅峰对决 ? TournamentRules
	                                                : CommonRules;
}

bool SquareBase::IsChanged() const {
	const LineUp::Placed *hero = lineUp.Find(nullptr);
	const std::string *saved = HeroPlaces().Find(KeyOf(projectionType));
	// Without a hero on the board the line-up never counts as changed. Otherwise a missing or
	// different stored cell is enough, and the pets are compared just when the hero's cell is the
	// same.
	return hero && (!saved || *saved != hero->cell.Text() || PetData::PetProjectionDataIsChange(projectionType));
}

void SquareBase::Commit() {
	if (const LineUp::Placed *hero = lineUp.Find(nullptr)) HeroPlaces()[KeyOf(projectionType)] = hero->cell.Text();
	PetData::SavePetProjectionData(*PetList, projectionType);
	Apply(); // saving has emptied the copy, and the screen may stay open
	if (TimeSchedule::Me) TimeSchedule::Me->NeedSaveFile();
}

void SquareBase::OnClickFightBtn() {
	if (!IsHaveHeroUnit() || !IsChanged()) return LoadPanel::ClosePanel(node);
	Commit();
	Open<LoadingPanel>();
	// Has to follow Commit, whose Apply rebuilds the units in newFightData, and to precede the
	// upload, which sends that data.
	DailyBuff::DailyBuffModule::InitUnitDailyBuff(*newFightData);
	PVPModule::Upload(*newFightData, [self = Ref(this)] {
		if (self && !self->IsChanged()) LoadPanel::ClosePanel(self->node); // else he did not wait, and arranges anew
	});
	// Called outside the upload's callback, so it must not count on the upload having succeeded.
	if (SquareCallback) SquareCallback();
}
