/*
 * Ties the view of a home base building to its saved record while an invasion runs: each frame it
 * turns the building's wear into a life bar, swaps in the ruins, and lets a living crystal strike
 * monsters in range. The record is looked up once, by the number that heads the node's name, and
 * is the same object that the player's data holds. A second, smaller component only waits to put
 * the proper picture back.
 */
#include "game/home/invasion/units/buildings/FunctionBuildAI.h"

#include "engine/base/Texts.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/home/invasion/units/AIModule.h"
#include "game/home/invasion/units/monsters/MonsterBody.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/HeroInfo.h"
#include "tables/device_def.h"
#include "tables/role_def.h"

#include <algorithm>

COMPONENT_NAME(FunctionBuildAI)
COMPONENT_NAME(FunctionBuildState)

namespace {

/// Null for a name that leads to none, or to one without a row.
std::shared_ptr<FunctionBuild> BuildingOf(const Node &view) {
	// The text before the first underscore is the index: a node named "3_a" leads to entry 3, and
	// a name with no number there gives -1, which fails the range test.
	const auto &all = PlayerData::Me->FunctonBuildList;
	int index = ToInt(Split(view.name, "_")[0], -1);
	return index >= 0 && index < int(all.size()) && CSV::device_def::Find(all[index]->ID) ? all[index] : nullptr;
}

// Dereferences without a test, which holds because BuildingOf lets through only buildings that
// have a row.
const CSV::device_def &RowOf(const FunctionBuild &build) { return *CSV::device_def::Find(build.ID); }
const Sprite *Ruins() { return LoadSprite::GetDevice("BuildRuins"); }

/// Whether it showed ruins, and no longer does.
bool Restore(Image &picture, const FunctionBuild &build) {
	if (build.Durable <= 0 || picture.sprite != Ruins()) return false;
	picture.sprite = LoadSprite::GetDevice(RowOf(build).res_id());
	picture.NativeSize();
	return true;
}

} // namespace

void FunctionBuildAI::FirstFrame() {
	ThisFunctionBuild = BuildingOf(*node);
	if (!ThisFunctionBuild) return Enable(false);
	Embody(ThisFunctionBuild.get());
	AttSpeed =
	    AIModule::AttackInterval(BuildGenerate::GetBuildAttrib(ThisFunctionBuild.get(), Attributes::AttackSpeed));
}

void FunctionBuildAI::Frame() {
	if (StandsStill() || !ThisFunctionBuild) return;
	bool isCrystal = RowOf(*ThisFunctionBuild).device_type() == DeviceType::Crystal;
	// Goes first because it raises a negative Durable to 0 and brings the picture up to date
	// before the crystal may fire.
	UpdateHp(isCrystal);
	if (isCrystal && ThisFunctionBuild->Durable > 0 && !(HomePanel::Me && HomePanel::Me->IsOpenRoundModule))
		FindAttTarget();
}

void FunctionBuildAI::UpdateHp(bool isCrystal) {
	FunctionBuild &build = *ThisFunctionBuild;
	bool isRunning = InvasionRecords::IsRunning();
	build.Durable = std::max(build.Durable, 0);
	// What counts as whole differs: the crystal is measured against its Hp attribute, the others
	// against their abrasion. With 30 left of 120 the bar fills to 0.25; a whole of 0 would divide
	// by zero, so it gives an empty bar.
	float whole = isCrystal ? BuildGenerate::GetBuildAttrib(&build, Attributes::Hp)
	                        : float(BuildGenerate::GetBuildAbrasion(build.ID));
	lifeFill->fill.amount = whole > 0 ? float(build.Durable) / whole : 0;
	lifeBar->Show(isRunning && build.IsBuild && build.Durable > 0);
	// The exchange comes last in the condition, so the flag is set only when the building has
	// really fallen during a run, and the ruins are put up just once.
	if (isRunning && build.Durable < 1 && !std::exchange(IsDead, true)) {
		ShowPicture(Ruins());
		picture->NativeSize();
	}
	Restore(*picture, build);
}

void FunctionBuildAI::FindAttTarget() {
	if (Now() - AttST <= AttSpeed) return;
	// The wait restarts before anyone is looked for, so a search that finds nobody also costs a
	// full interval.
	AttST = Now();
	auto *role = CSV::role_def::Get(PlayerData::GetHero()->ID);
	int attackType = role ? role->home_attack_type() : 0;
	Cell place{int(RowOf(*ThisFunctionBuild).device_position_x()), int(RowOf(*ThisFunctionBuild).device_position_y())};
	auto targets = AIModule::MonstersWithin(
	    place, BuildGenerate::GetBuildAttrib(ThisFunctionBuild.get(), Attributes::HomeVision), true);
	if (targets.empty() || (attackType != AIModule::OneTarget && attackType != AIModule::AllInRange)) return;
	// Nearest is reached only with a list that the line above has found not to be empty.
	if (attackType == AIModule::OneTarget) targets = {AIModule::Nearest(place, targets)};
	for (const Invader &monster : targets) {
		Blow blow = AIModule::FunctionBuildAtt(*ThisFunctionBuild, monster);
		// Taken straight from the life, not through MonsterBody::MonsterDamage, so a shield
		// absorbs nothing. A monster without a view is hurt as well; only its text is left out.
		monster->Hp -= blow.damage;
		if (auto body = MonsterBody::Of(monster)) body->DamageText(AIModule::HintOf(blow));
	}
}

void FunctionBuildState::Frame() {
	if (auto build = BuildingOf(*node); build && Restore(*Find<Image>("Image"), *build)) Enable(false);
}
