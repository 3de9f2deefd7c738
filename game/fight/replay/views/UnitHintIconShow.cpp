/*
 * Keeps the marks on a unit's picture in step with its record: bars, buff icons, locks and signs
 * of its state. Init finds the nodes and draws once; afterwards Frame refreshes the simple marks
 * each time, but the buff icons only after a change of buffs or round. Shields and passive effects
 * also depend on the action the replay has reached, which is asked of NewFightPanel. A second
 * component cycles the pictures of giddiness.
 */
#include "game/fight/replay/views/UnitHintIconShow.h"

#include "engine/scene/Clock.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/records/UnitStates.h"
#include "game/fight/engine/rounds/FightStatistics.h"
#include "game/fight/engine/skills/Effects.h"
#include "game/fight/replay/FightHints.h"
#include "game/fight/replay/FightReplay.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/fight/replay/views/UnitLooks.h"
#include "tables/group_skill_set_def.h"

#include <algorithm>

COMPONENT_NAME(UnitGiddinessAnimation)

static const FightReplay *Replay() { return NewFightPanel::Me ? NewFightPanel::Me->Replay() : nullptr; }

void UnitHintIconShow::Init(std::shared_ptr<NewFightData> data, std::shared_ptr<FightUnit> unitInfo) {
	fightData = std::move(data);
	unit = std::move(unitInfo);
	hpBar = Find<Image>("Hp/Image");
	shieldBar = Find<Image>("Hp/Shiled");
	blind = At("ViewIcon");
	giddiness = At("Giddiness");
	endangered = At("Endangered");
	attackLock = At("Lock");
	skillLock = At("HintIcon/SkillIcon/Lock");

	isDragon = FightHints::IsDragon(*unit);
	unit->DragonsState = NewFightSkillModule::UnitDragonsState(*fightData, *unit);
	auto *skills = unit->SkillSetID != 0 ? CSV::group_skill_set_def::Get(unit->SkillSetID) : nullptr;
	At("HintIcon/SkillIcon")->Show(skills != nullptr);
	if (skills) Find<Image>("HintIcon/SkillIcon")->sprite = LoadSprite::GetNewFightSkillIcon(skills->res_id());
	if (!unit->IsPlayers()) At("HintIcon")->scale.x = -1;
	endangered->Get<Image>()->sprite = LoadSprite::GetExdangeredBox(unit->Size);
	// Draws at once, so the picture is complete without waiting for the next frame.
	Frame();
}

void UnitHintIconShow::Frame() {
	if (!unit) return;
	int round = fightData->NowRoundNum;
	// The flag is tested first so that it is cleared even when the round has changed too. In round
	// 0 only the flag brings new icons.
	if (std::exchange(unit->IsNeedUpdateBuff, false) || (round >= 1 && round != NowRoundNum)) {
		NowRoundNum = round;
		SetBuffIcon();
		IsShowLock = true;
	}
	ShowBars();
	blind->Show(!unit->IsCanLook);
	giddiness->Show(unit->IsGidiness);
	endangered->Show(IsEndangered());
	if (IsShowLock) SetLock();
	if (isDragon) ShowDragonsState();
}

void UnitHintIconShow::SetBuffIcon() {
	for (auto [kind, path] :
	     {std::pair{Effects::Beneficial, "HintIcon/BuffIcon"}, {Effects::Harmful, "HintIcon/DeBuffIcon"}}) {
		// Slots are filled from the first: two buffs show two slots and hide the others, and buffs
		// beyond the last slot are not shown.
		auto buffs = NewFightSkillModule::GetBuffNumForType(*unit, kind);
		size_t number = 0;
		for (const NodeRef &slot : At(path)->Children()) {
			slot->Show(number < buffs.size());
			if (slot->Shown()) slot->Get<Image>()->sprite = UnitLooks::BuffIcon(buffs[number++]->ID);
		}
	}
	// A sum of 0 leaves the unit's sight as it was. Frame calls this before it sets the blind
	// mark, so a change shows in the same frame.
	if (float further = NewFightSkillModule::GetViewAdd(*unit); further != 0) unit->IsCanLook = further > 0;
}

void UnitHintIconShow::ShowBars() {
	// At least 1, so that a unit without maximum health causes no division by zero. The shield is
	// measured against health as well: 150 on a maximum of 100 fills its bar.
	auto most = float(std::max(unit->MaxHp, 1));
	hpBar->fill.amount = std::clamp(float(unit->Hp) / most, 0.0f, 1.0f);
	shieldBar->fill.amount = std::clamp(Shield() / most, 0.0f, 1.0f);
}

float UnitHintIconShow::Shield() const {
	const FightReplay *replay = Replay();
	// Where no replay runs, such as in a line-up, there is no action to ask about and the shield
	// counts as 0.
	return replay ? FightStatistics::ShieldOf(*unit, replay->FightRound, replay->NumberOfActions) : 0;
}

void UnitHintIconShow::SetLock() {
	bool isHeld = IsHavePassive(Effects::Sink) || IsHavePassive(Effects::Freeze); // which outlasts its buff's icon
	// Being unable to attack is not enough for the lock; a disarming buff must be there too. The
	// skill lock treats silence the same way.
	attackLock->Show(isHeld || (!unit->IsCanAtt && IsHaveDeBuff(Effects::Disarm)));
	skillLock->Show(isHeld || IsHavePassive(Effects::Collapse) ||
	                (!unit->IsCanUseSkill && IsHaveDeBuff(Effects::Silence)));
	// As long as no lock shows, the next frame looks again, because a passive effect may come into
	// force at a later action of the round. Once one shows, it stays until the buffs or the round
	// change.
	IsShowLock = !attackLock->Shown() && !skillLock->Shown();
}

bool UnitHintIconShow::IsHaveDeBuff(int effect) const {
	return std::ranges::any_of(unit->BuffList, [=](const auto &buff) { return buff->EffectID == effect; });
}

bool UnitHintIconShow::IsHavePassive(int effect) const {
	return std::ranges::any_of(unit->passiveEffectsDatas, [&](const PassiveEffectsData &passive) {
		return passive.EffectID == effect && passive.ShowsAt(NowRoundNum, Replay() ? Replay()->NumberOfActions : -1);
	});
}

bool UnitHintIconShow::IsEndangered() const {
	const EndangeredData &brink = unit->endangeredData;
	// With a start in round 3, a maximum of 5 and no revival round the mark can show in rounds 3
	// to 5; a revival round of 7 extends that to 7. Health of 1 counts because
	// NewFightAnimationPlay holds a unit there at the brink.
	int round = fightData->NowRoundNum, last = brink.ReliveRoundNum != 0 ? brink.ReliveRoundNum : brink.MaxRoundNum;
	return unit->Hp <= 1 && brink.IsActivate && round >= brink.StartRoundNum && round <= last;
}

void UnitHintIconShow::ShowDragonsState() {
	if (std::exchange(DragonsState, unit->DragonsState) == DragonsState) return;
	// State 0 has no picture, so the node is hidden and its sprite left alone.
	At("DragonsState")->Show(DragonsState != 0);
	if (DragonsState != 0)
		Find<Image>("DragonsState")->sprite =
		    LoadSprite::GetSpeciesStateRes(Format("SpeciesState_1_{0}", DragonsState));
}

void UnitGiddinessAnimation::Frame() {
	constexpr int Pictures = 4;
	constexpr double PictureTime = 0.2;
	if (Clock::Game() < nextChange) return;
	// The index runs from 0 to 3 but the pictures count from 1, so they go 1, 2, 3, 4 and back to
	// 1, which takes at least 0.8 seconds.
	node->Get<Image>()->sprite = LoadSprite::GetGiddiness(index + 1);
	index = (index + 1) % Pictures;
	nextChange = Clock::Game() + PictureTime;
}
