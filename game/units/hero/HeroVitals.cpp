/*
 * Changes the hero's vital values within their bounds and keeps his buffs in step with them. A
 * change of vigour, food or an injury ends by choosing anew among the five buffs of its band; heat
 * and cold are chosen by GetTemState from the world's temperature. These choices meet in
 * ChooseBuffs, which picks the table for the present map, and Choose, which adds and deletes the
 * buffs. Hit points have no band and just update the main screen.
 */
#include "game/units/hero/HeroVitals.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/config/GamePara.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/BuffModule.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/role_attribute_buff.h"
#include "tables/role_attribute_def.h"
#include "tables/survive_role_attribute_buff.h"

static HeroInfo &Present() { return *PlayerData::GetHero(); }

int HeroVitals::GetHeroHp() { return Truncate(Present().Hp); }
int HeroVitals::GetHeroVigor() { return Truncate(Present().Vigor); }
int HeroVitals::GetHeroFood() { return Truncate(Present().Food); }
int HeroVitals::GetHeroInnerInjury() { return Truncate(Present().inner_injury); }
int HeroVitals::GetHeroOuterInjury() { return Truncate(Present().outer_injury); }

/// Adds to a value and keeps it below the highest, which it returns. One of 0 is unknown and bounds nothing.
static int Change(double HeroInfo::*value, double num, int AttribID) {
	// With a highest value of 120, adding 30 to 110 gives 120. The lower bound is left to the
	// callers.
	Present().*value += num;
	int highest = Truncate(Hero::GetHeroAttrib(AttribID));
	if (highest > 0) Present().*value = std::min(Present().*value, double(highest));
	return highest;
}

void HeroVitals::ChangeHeroHp(double num) {
	int highest = Change(&HeroInfo::Hp, num, Attributes::Hp);
	if (num != 0 && LoadPanel::PanelIsActive("MainPanel")) MainPanel::Me->UpdateAttrib_Hp(highest);
}

void HeroVitals::ChangeHeroVigor(double num) {
	int highest = Change(&HeroInfo::Vigor, num, Attributes::Vigour);
	// Must come before the buffs are chosen: a value below 0 would make a negative share, for
	// which no stage applies.
	Present().Vigor = std::max(Present().Vigor, 0.0);
	// Runs for a change of 0 too, so such a call is enough to apply a new highest value and its
	// buffs.
	GetVigorState(highest);
	if (num != 0 && LoadPanel::PanelIsActive("MainPanel")) MainPanel::Me->UpdateAttrib_Vigor(highest);
}

void HeroVitals::ChangeHeroFood(double num) {
	int highest = Change(&HeroInfo::Food, num, Attributes::Food);
	Present().Food = std::max(Present().Food, 0.0);
	GetFoodState(highest);
	if (num != 0 && LoadPanel::PanelIsActive("MainPanel")) MainPanel::Me->UpdateAttrib_Food(highest);
}

/// Injuries do not exist in the remade world.
static bool Injure(double HeroInfo::*injury, double num, int AttribID) {
	if (RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线重做) return false;
	auto *bounds = CSV::role_attribute_def::Get(AttribID);
	// Without a row the upper bound is 0, and the injury is set to 0.
	double most = bounds ? double(bounds->attribute_max()) : 0;
	Present().*injury = std::max(std::min(Present().*injury + num, most), 0.0);
	return true;
}

void HeroVitals::ChangeHeroInnerInjury(double num) {
	if (Injure(&HeroInfo::inner_injury, num, Attributes::InnerInjury)) GetInterInjureState();
}

void HeroVitals::ChangeHeroOuterInjury(double num) {
	if (Injure(&HeroInfo::outer_injury, num, Attributes::OuterInjury)) GetOutInjureState();
}

namespace {

/// Five buffs, one for each stage of a band.
struct Band {
	int first;
	int LifeAttribState::*state; ///< notes the buff that holds
};

} // namespace

// The numbers are the first buff ids in the tables. Each band owns five in a row, so vigour has 1
// to 5 and the outer injury 26 to 30; the bands must not overlap.
static constexpr Band Vigour{1, &LifeAttribState::VigorState}, Food{6, &LifeAttribState::FoodState},
    Heat{11, &LifeAttribState::HightTempState}, Cold{16, &LifeAttribState::DownTempState},
    InnerInjury{21, &LifeAttribState::Inner_injuryState}, OuterInjury{26, &LifeAttribState::Outer_injuryState};

// Deletes the buffs but leaves the note in lifeAttribState, which callers clear themselves.
static void Remove(const Band &band) {
	for (int id = band.first; id < band.first + 5; id++) BuffModule::DeleteBuff(id);
}

/// Gives the hero those buffs of a band that apply, and takes the others away. The last one is noted. Who eats, dresses
/// or is healed pays for no hour twice.
template<class Buff, class Applies> static void Choose(const Band &band, Applies applies) {
	std::string paid = "0";
	// Saved before the second loop deletes or adds anything: a hero who moves from stage 2 to
	// stage 3 hands the LastEffectTime of 2 on to 3. Without an earlier buff in the band it is
	// "0".
	for (int id = band.first; id < band.first + 5; id++)
		if (BuffInfo *before = Present().BuffDic.Find(AsText(id))) paid = before->LastEffectTime;
	for (int id = band.first; id < band.first + 5; id++) {
		const Buff *buff = Buff::Find(id);
		// Ids without a row are neither added nor deleted.
		if (!buff) continue;
		if (applies(*buff)) {
			Present().lifeAttribState.*band.state = id;
			BuffModule::AddBuff(id);
			Present().BuffDic[AsText(id)].LastEffectTime = paid;
		} else {
			BuffModule::DeleteBuff(id);
		}
	}
}

/// Survival maps have a table of their own with the same columns.
template<class Applies> static void ChooseBuffs(const Band &band, Applies applies) {
	// The two row types are unrelated classes, which is why the conditions passed in are generic
	// lambdas.
	if (Present().MoveState.OnSurvivalMap())
		Choose<CSV::survive_role_attribute_buff>(band, applies);
	else
		Choose<CSV::role_attribute_buff>(band, applies);
}

static void ChooseByShare(const Band &band, int value, float highest) {
	// 45 of 60 makes 75 percent. An unknown highest value gives -1, and then no stage applies.
	float percent = highest > 0 ? float(value) / highest * 100 : -1;
	ChooseBuffs(band, [&](const auto &buff) {
		if (percent < 0) return false;
		// The lower end belongs to a stage and the upper end does not. Exactly 100 is therefore
		// given to the first buff of the band explicitly.
		return (percent >= float(buff.atrri_iden_life_min()) && percent < float(buff.atrri_iden_life_max())) ||
		       (buff.id() == band.first && percent == 100);
	});
}

void HeroVitals::GetVigorState(int maxValue) {
	// A highest value of 0 is not looked up again; it means unknown and leaves no stage.
	ChooseByShare(Vigour, GetHeroVigor(), maxValue < 0 ? Hero::GetHeroAttrib(Attributes::Vigour) : float(maxValue));
}

void HeroVitals::GetFoodState(int maxValue) {
	ChooseByShare(Food, GetHeroFood(), maxValue < 0 ? Hero::GetHeroAttrib(Attributes::Food) : float(maxValue));
}

static void ChooseByInjury(const Band &band, int injury) {
	constexpr int Tough = 104; // a talent of this game
	// The talent moves both ends of every stage up by 20, so one from 30 to 60 then holds from 50
	// to 80. An upper end of -1 means no end, and is compared before the shift.
	int bears = Util::ArrayContain(PlayerData::Me->ThisFileShopInfo->TalentList, Tough) ? 20 : 0;
	// Choose writes the note just for a buff that applies, so an old one would remain after
	// healing.
	Present().lifeAttribState.*band.state = 0;
	ChooseBuffs(band, [&](const auto &buff) {
		return injury >= buff.atrri_iden_injury_min() + bears &&
		       (buff.atrri_iden_injury_max() == -1 || injury < buff.atrri_iden_injury_max() + bears);
	});
}

void HeroVitals::GetInterInjureState() { ChooseByInjury(InnerInjury, GetHeroInnerInjury()); }
void HeroVitals::GetOutInjureState() { ChooseByInjury(OuterInjury, GetHeroOuterInjury()); }

void HeroVitals::GetTemState() {
	HeroInfo &hero = Present();
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	float temperature =
	    ToFloat(HeroMoveState::IsHome(hero.MoveState.MapID) ? world.Temperature_Home : world.Temperature_Out);
	// Both are cleared here because the branches below choose for one band at most and remove the
	// other one's buffs without touching its note.
	hero.lifeAttribState.HightTempState = hero.lifeAttribState.DownTempState = 0;
	if (temperature > 30) {
		if (hero.MoveState.MapID == MapIds::LavaMap && temperature > 36 && hero.IsInSaftZone) {
			// Written back to the world as well, not just used for this choice. 31 is still above
			// 30, so he goes on to HighTemp.
			world.Temperature_Out = "31";
			temperature = 31;
		}
		HighTemp(temperature);
	} else if (temperature < 15) {
		LowTem(temperature);
	} else {
		Remove(Heat);
		Remove(Cold);
	}
}

/// By how many degrees the temperature is more than the hero bears.
static void ChooseByTemperature(const Band &band, float excess) {
	Present().lifeAttribState.*band.state = 0;
	// What he can bear leaves no stage of this band.
	if (excess <= 0) return Remove(band);
	ChooseBuffs(band, [&](const auto &buff) {
		return excess >= float(buff.atrri_iden_temp_min()) &&
		       (buff.atrri_iden_temp_max() == -1 || excess < float(buff.atrri_iden_temp_max()));
	});
}

static constexpr int HeatBegins = 10, ColdBegins = 11; // rows of game_para

void HeroVitals::HighTemp(float TemVaule) {
	// The temperature can jump from cold to hot without a mild spell between them, so the opposite
	// band is removed here.
	Remove(Cold);
	// If heat began at 30 and he resisted 3 degrees, 38 would leave an excess of 5, which is what
	// the stages are compared with.
	ChooseByTemperature(Heat, TemVaule - GamePara(HeatBegins) - Hero::GetHeroAttrib(Attributes::TemperatureResistance));
}

void HeroVitals::LowTem(float TemVaule) {
	Remove(Heat);
	// Counted downwards from where cold begins; the same resistance helps here too.
	ChooseByTemperature(Cold, GamePara(ColdBegins) - TemVaule - Hero::GetHeroAttrib(Attributes::TemperatureResistance));
}
