/*
 * Works out the hero's attributes in layers: the sources are summed and scaled by their shares,
 * then come altars and the festival, the bounds, and last the extras that may pass those bounds.
 * The remade world and the maps with their own rules leave early with shorter sums. Asking is not
 * a mere reading: for hit points, vigour and food the result goes on to SetAttribPara, which
 * stores the new limit in HeroInfo and rescales the present value. Changes to these attributes
 * therefore ask again after writing.
 */
#include "game/units/hero/HeroAttributes.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/festivals/KumquatData.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/forever_equipment/ArtifactShowModule.h"
#include "game/modes/forever_equipment/AttributeBonus.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tables/home_strengthen_def.h"
#include "tables/role_def.h"

using DailyBuff::DailyBuffModule;

/// On the two exploration maps with rules of their own only a few things count.
static float OnMapWithOwnRules(int AttribID) {
	float value = Hero::GetHeroBaseAttrib(AttribID);
	value += Hero::GetHeroEquipAttrib(AttribID);
	value += Hero::GetEnvironmentEffect(AttribID);
	value += Hero::GetMapEffect(AttribID);
	value += Hero::GetHeroSkinEffect(AttribID);
	value += float(Hero::GetPropChangeAttrib(AttribID));
	// Without a role controller there are no buffs to ask, so the plain sum is the answer.
	if (!NewMap_2::RoleController::Me) return value;
	auto &buffs = NewMap_2::RoleController::Me->outMapBuffManager;
	// The second call yields a whole factor, not a share to be added to 1: a value of 100 with a
	// buff of 20 and a factor of 1.5 gives 180.
	return (value + buffs.GetBuffAttributeEffect(AttribID)) * buffs.GetBuffAttributeEffectPercentage(AttribID);
}

/// What altars of the Lost Land add there, and the share of it that artifacts carry elsewhere.
static float AltarBonus(int AttribID) {
	if (LostLandExplorePanel::Me) return LostLandModule::GetAltarAdd(AttribID);
	if (!LostLandModule::ArtifactIsCanEffect(AttribID)) return 0;
	// The artifact's figure is a percentage: at 20, an altar bonus of 50 counts as 10 outside the
	// Lost Land.
	return LostLandModule::GetAltarAdd(AttribID) * (ArtifactModule::GetArtifactAddPara(27, 0, 0, 1) / 100);
}

/// While the hero himself fights for his home, its advances make him stronger.
static float HomeDefenceFactor(int AttribID) {
	if (!HomePanel::Me || !LoadPanel::PanelIsActive("FightEventPanel") ||
	    LoadPanel::PanelIsActive("LostLandExplorePanel"))
		return 1;
	// The index is the position in the table's list of factors, so this order has to match the
	// table's columns; attributes with -1 are not strengthened.
	int index = AttribID == Attributes::Hp          ? 0
	            : Attributes::IsAttack(AttribID)    ? 1
	            : Attributes::IsDefence(AttribID)   ? 2
	            : AttribID == Attributes::MoveSpeed ? 3
	                                                : -1;
	int advance = StrengthenMoudle::GetStrengthenAttrib(3, 1)->AdvancedLv;
	if (index < 0 || advance < 1) return 1;
	auto *home = CSV::home_strengthen_def::Get(advance);
	float factor = home ? home->strengthen_player_to_animal_attack()[index] : 0;
	// A missing row or an entry of zero means no change. Passed on as it is, it would wipe out the
	// attribute.
	return factor > 0 ? factor : 1;
}

float HeroAttributes::GetHeroAttrib(int AttribID, bool IsAddDailyBuff) {
	// The remade world has its own reckoning, and SetAttribPara is not reached from here.
	if (RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线重做)
		return Hero::GetRemakeMapHeroAttrib(AttribID);
	const HeroInfo &hero = *PlayerData::GetHero();
	// These maps also skip the bounds, the floor for hit points and the rescaling at the end.
	if (Util::ArrayContain(Util::noCommonEffectModuleAdditionMapList, hero.MoveState.MapID))
		return OnMapWithOwnRules(AttribID);

	float value = AttribSystemAddition(AttribID, IsAddDailyBuff);
	value += AltarBonus(AttribID);
	value += float(SpringFestival::KumquatData::AttribAdd(AttribID));
	// Lost health comes off before the bounds are applied, so a sum far above the upper bound can
	// hide the loss.
	if (AttribID == Attributes::Hp) value -= float(hero.DeadInfo.DeleteHp);
	value = Attributes::Bounded(AttribID, value);

	const FunctionAccess &bought = FileSaveData::Me->GProperty.functionAccess;
	// Bought speed, like the pet places below, is added after the bounds and can therefore lift
	// the value beyond them.
	if (AttribID == Attributes::MoveSpeed) value = float(value + bought.MoveSpeed);
	if (AttribID == Attributes::PetHouse) value += float(bought.PetHouseLimit + PetData::PetHouseAddPetLimit());
	value *= HomeDefenceFactor(AttribID);
	auto &weapons = *Entry::ArcaneWeaponWarehouse::Instance;
	// The flat part of the weapons is raised by their share too: 100 with 20 flat and a share of
	// 0.5 becomes 180.
	value = (value + weapons.GetWearEffectValue(2, AttribID, 0)) * (1 + weapons.GetWearEffectValue(2, AttribID, 1));

	// However much health is lost, the highest hit points do not fall below 100, and other
	// attributes not below zero.
	value = std::max(value, AttribID == Attributes::Hp ? 100.0f : 0.0f);
	// A look without the buffs of the day does not say that they are over.
	if (IsAddDailyBuff) SetAttribPara(AttribID, value);
	return value;
}

float HeroAttributes::AttribSystemAddition(int AttribID, bool IsAddDailyBuff) {
	// What is gathered in flat is multiplied by the shares at the end, so a new source put here
	// grows with them, while one added to late does not.
	float flat = GetHeroBaseAttrib(AttribID);
	flat += GetHeroChangeAttrib(AttribID);
	flat += Hero::GetHeroEquipAttrib(AttribID);
	flat += Hero::GetEnvironmentEffect(AttribID);
	flat += Hero::GetMapEffect(AttribID);
	flat += Hero::GetAchievementReward(AttribID);
	flat += Hero::GetNowFileShopTalentEffect(AttribID);
	flat += Hero::GetShopTalentEffect(AttribID);
	flat += Hero::GetHeroSkinEffect(AttribID);
	flat += Hero::GetHeroHeadFrameIEffect(AttribID);
	flat += Hero::GetHomeSkinIEffect(AttribID);
	flat += Hero::GetHomeDecorateEffect(AttribID);
	flat += Hero::GetStrengthenAttrib(AttribID);
	flat += Hero::GetAdvanceAttrib(AttribID);
	flat += Hero::GetHomeStrengthenAttrib(AttribID);
	flat += Hero::GetHomeAdvanceAttrib(AttribID);
	AttributeBonus lasting = AttributeBonus::ForHero(AttribID);
	flat += lasting.effects;
	flat += lasting.pieces;
	flat += float(DebrisCollectModule::GetAddAttrib(AttribID));
	flat += float(Museum::Museum::GetFlagAttribute(1, AttribID));
	flat += float(Hero::GetPropChangeAttrib(AttribID));

	// Shares are added to each other, not multiplied: 0.1 and 0.2 make 0.3.
	float share = GetHeroChangeAttribPara(AttribID);
	share += lasting.share;
	share += Museum::Museum::GetFlagAttributePercent(1, AttribID);

	if (IsAddDailyBuff) {
		flat += float(DailyBuffModule::Instance->GetBuffEffect(AttribID, 1, 0));
		// The buff comes in percent and the other shares as fractions, hence the division: 15
		// becomes 0.15.
		share += float(DailyBuffModule::Instance->GetBuffEffect(AttribID, 1, 1)) / 100;
	}

	float late = lasting.shown;
	late += Hero::GetAdAttrib(AttribID);
	late += ScienceCityModule::GetResearchGrowth(1, AttribID);
	late += float(ArmorModule::GetArmorHeroAttrib(AttribID));
	// With flat at 200, share at 0.25 and late at 30 the result is 280; the late part is not
	// raised.
	return flat * (1 + share) + late;
}

/// The sum of several attributes, and what the buffs of the day add to it as a whole.
static float Total(int first, int last, int all, bool IsAddDailyBuff) {
	float sum = 0;
	// Each attribute already holds the daily buffs of its own number; those of the group number
	// come on top below.
	for (int id = first; id <= last; id++) sum += Hero::GetHeroAttrib(id, IsAddDailyBuff);
	if (IsAddDailyBuff) {
		sum += float(DailyBuffModule::Instance->GetBuffEffect(all, 1, 0));
		sum *= 1 + float(DailyBuffModule::Instance->GetBuffEffect(all, 1, 1)) / 100;
	}
	return std::trunc(sum);
}

float HeroAttributes::GetHeroAtt(bool IsAddDailyBuff) {
	return Total(Attributes::FirstAttack, Attributes::LastAttack, Attributes::AllAttacks, IsAddDailyBuff);
}

float HeroAttributes::GetHeroDefend(bool IsAddDailyBuff) {
	return Total(Attributes::FirstDefence, Attributes::LastDefence, Attributes::AllDefences, IsAddDailyBuff);
}

float HeroAttributes::GetHeroMaxHp() {
	constexpr int Hp = Attributes::Hp;
	// A sum of its own that does not go through GetHeroAttrib, so asking for it leaves the present
	// hit points alone. Shares, equipment and lost health are not in it.
	float value = GetHeroBaseAttrib(Hp);
	value += GetHeroChangeAttrib(Hp);
	value += Hero::GetAchievementReward(Hp);
	value += Hero::GetShopTalentEffect(Hp);
	value += Hero::GetNowFileShopTalentEffect(Hp);
	value += Hero::GetHeroSkinEffect(Hp);
	value += Hero::GetHeroHeadFrameIEffect(Hp);
	value += Hero::GetHomeSkinIEffect(Hp);
	value += Hero::GetHomeDecorateEffect(Hp);
	value += ArtifactShowModule::GetHeroAddAttrib(Hp);
	return Attributes::Bounded(Hp, value);
}

float HeroAttributes::GetHpVaule(int TargetUnit) {
	// Has to be asked before Hp is read, since it may rescale Hp to a new limit.
	float highest = GetHeroAttrib(Attributes::Hp);
	return highest > 0 ? float(PlayerData::GetHero()->Hp) / highest : 0;
}

float HeroAttributes::GetHeroBaseAttrib(int AttribID) {
	// Roles give nothing in the remade world, so sums built on this start from zero there.
	if (RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线重做) return 0;
	return GetRoleBaseAttrib(PlayerData::GetHero()->ID, AttribID);
}

float HeroAttributes::GetRoleBaseAttrib(int roleID, int AttribID) {
	auto *role = CSV::role_def::Get(roleID);
	if (!role) return 0;
	return AttribID == Attributes::PetHouse ? float(role->partner_num_limit()) : Attributes::Column(*role, AttribID);
}

/// The entry of an attribute in one of the hero's lists of changes; null when the list is too short.
static std::string *Change(std::vector<std::string> &list, int AttribID) {
	// Attribute numbers start at 1 and the list at 0, so attribute 1 is the first entry.
	return AttribID >= 1 && AttribID <= int(list.size()) ? &list[AttribID - 1] : nullptr;
}

float HeroAttributes::GetHeroChangeAttrib(int AttribID) {
	std::string *change = Change(PlayerData::GetHero()->AttribList, AttribID);
	return change ? ToFloat(*change) : 0;
}

float HeroAttributes::GetHeroChangeAttribPara(int AttribID) {
	std::string *change = Change(PlayerData::GetHero()->AttribParaList, AttribID);
	return change ? ToFloat(*change) : 0;
}

static void Add(std::string &change, int AttribID, float num) {
	change = AsText(ToFloat(change) + num);
	// The answer is thrown away. Asking makes SetAttribPara see the new limit and move the present
	// value along with it.
	if (AttribID <= Attributes::Food) Hero::GetHeroAttrib(AttribID);
}

void HeroAttributes::ChangeAttrib(int AttribID, float num) {
	std::string *change = Change(PlayerData::GetHero()->AttribList, AttribID);
	// This also stops changes of injuries when the hero's list has no entry for them, although
	// they are not stored in it.
	if (!change) return;
	if (AttribID == Attributes::OuterInjury)
		Hero::ChangeHeroOuterInjury(Truncate(num));
	else if (AttribID == Attributes::InnerInjury)
		Hero::ChangeHeroInnerInjury(Truncate(num));
	else
		Add(*change, AttribID, num);
	// The home's crystal is as strong as the hero was at his best.
	BuildGenerate::SetBuildAttrib(BuildGenerate::GetFunctionBuildByType(7), AttribID);
}

void HeroAttributes::ChangeAttribPara(int AttribID, float num) {
	if (std::string *change = Change(PlayerData::GetHero()->AttribParaList, AttribID)) Add(*change, AttribID, num);
}

void HeroAttributes::SetAttribPara(int AttribID, float num) {
	// Everything below sorts the number into hit points, vigour or else food, so no other
	// attribute may get past this line.
	if (AttribID < Attributes::Hp || AttribID > Attributes::Food) return;
	HeroInfo &hero = *PlayerData::GetHero();
	double &now = AttribID == Attributes::Hp ? hero.Hp : AttribID == Attributes::Vigour ? hero.Vigor : hero.Food;
	int &known = AttribID == Attributes::Hp       ? hero.OldHpLimit
	             : AttribID == Attributes::Vigour ? hero.OldVigorLimit
	                                              : hero.OldFoodLimit;
	int limit = Truncate(num);
	// Most calls end here, which makes it cheap to ask for an attribute often.
	if (limit == known) return;
	int before = std::exchange(known, limit);
	// With no earlier limit there is no proportion to keep, and the division below would be by
	// zero. The present value is only cut to the new limit.
	if (before <= 0) {
		now = std::min(now, double(limit));
		return;
	}
	// Remembered before scaling, which can round a small rest to nothing: 1 of 200 at a new limit
	// of 50 gives 0.25, rounded to 0 and then lifted to 1. In the plain case, 50 of 100 becomes 60
	// of 120.
	bool alive = now > 0;
	// Rounded, or each change of gear would take a point.
	now = std::round(float(Truncate(now)) / float(before) * float(limit));
	// Nobody dies of taking off a coat.
	if (alive && AttribID == Attributes::Hp) now = std::max(now, 1.0);
}

void HeroAttributes::InitLiftAttrrib() {
	// Only the side effect of asking is wanted here; the values are dropped.
	for (int id : {Attributes::Hp, Attributes::Vigour, Attributes::Food}) GetHeroAttrib(id);
}
