#include "game/modes/worldboss/BossOfWorldFightPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/encounters/FightAnimationPanel.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/views/HeroActionAnimation.h"
#include "game/fight/encounters/views/UnitMoves.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/Ranking.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/requests/Purposes.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Screen.h"
#include "game/units/Hero.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"
#include "tables/Boss_of_World.h"

COMPONENT_NAME(BossOfWorldFightPanel)
SCREEN(BossOfWorldFightPanel, .isFight = true, .hidesHealth = true)

namespace {
enum : int { Health = 1324, Skip = 1325, Total = 1326 };
constexpr int Rounds = 20;
constexpr float DamageToPlayer = 0.1f; ///< of the hit points; it is only shown
} // namespace

void BossOfWorldFightPanel::Created() {
	OnClick("Ret", [this] {
		// Leaving is free, also when the service has heard of the fight and nobody of its answer.
		NetServices::HttpRequest::GiveUp(Purposes::BossFight(points.All()), {});
		LoadPanel::ClosePanel(node);
	});
	OnClick("Button", &BossOfWorldFightPanel::OnClickPassBtn);
	SetText("Button/Text", Word(Skip));
}

void BossOfWorldFightPanel::FirstFrame() {
	constexpr int WorldBossMet = 216; // an event of the tasks
	pet = PetData::GetFightPet();
	if (pet && pet->ID == 0) pet = nullptr;
	points = BossOfWorldModule::CountPoints(pet);
	BossOfWorldModule::Record().GetFightGrades = points.All();
	before = Ranking::Of(RankLists::WorldBoss).FightGrades;
	TaskbarModule::UpdateTaskbarState_Type202_232(WorldBossMet);
	TalkingDataMoudle::GameEventMonitor("挑战无尽Boss");
	WorldRecords::Happened().FightBissTimes++;
	ShowFighters();
	ShowGrades();
	show = Run(Play());
}

void BossOfWorldFightPanel::ShowFighters() {
	int health = BossOfWorldModule::Record().BossHp;
	SetText("Hp/Text", Format("{0}{1}%", Word(Health), health));
	Find<Image>("Hp/Image")->fill.amount = float(health) / 100;
	Find<HeroActionAnimation>("Unit/Hero")->Dress(SkinInfo::FightingPicture());
	At("Unit/Pet")->Show(pet != nullptr);
	if (pet) Find<HeroActionAnimation>("Unit/Pet")->DressAsPet(*pet);
	for (const char *unit : {"Hero", "Pet", "Monster"}) At(Format("Unit/{0}/Hp", unit))->Show(false);
	auto *boss = BossOfWorldModule::Boss();
	if (!boss) return;
	SetText("Title", DescFormat::GetDesc(boss->boss_name()));
	Find<HeroActionAnimation>("Unit/Monster")->Dress(LoadSprite::GetWorldBossPic(boss->boss_res()));
}

void BossOfWorldFightPanel::ShowGrades() { SetText("Grades", Word(Total) + AsText(before + shown)); }

Task BossOfWorldFightPanel::Play() {
	Open<FightAnimationPanel>();
	co_await Until([] { return !FightAnimationPanel::Me; });
	auto hero = Find<HeroActionAnimation>("Unit/Hero"), companion = Find<HeroActionAnimation>("Unit/Pet"),
	     boss = Find<HeroActionAnimation>("Unit/Monster");
	for (int round = 0; round < Rounds; round++) {
		co_await Strike(hero, EventUnit::Monster, Truncate(points.hero / Rounds));
		if (pet) co_await Strike(companion, EventUnit::Monster, Truncate(points.pet / Rounds));
		co_await Strike(boss, EventUnit::Hero, 0);
	}
	Report();
}

/// The figure runs up, strikes and goes back.
Task BossOfWorldFightPanel::Strike(Ref<HeroActionAnimation> figure, int target, int worth) {
	auto rests = [figure] { return figure->ActionState == FightState::None; };
	figure->SetActionState(FightState::GoToFightPosition, target, EventKind::Fight);
	co_await Until(rests);
	if (target == EventUnit::Monster) {
		Hurt(Find<HeroActionAnimation>("Unit/Monster"), float(worth));
		shown += worth;
		ShowGrades();
		Run(UnitMoves::Blink(At("Hp/Image"), 1, 10));
	} else {
		Hurt(Find<HeroActionAnimation>("Unit/Hero"), Hero::GetHeroAttrib(Attributes::Hp, true) * DamageToPlayer);
		if (pet)
			Hurt(Find<HeroActionAnimation>("Unit/Pet"),
			     PetData::GetBaseAttrib(*pet, Attributes::Hp, true) * DamageToPlayer);
	}
	figure->SetActionState(FightState::GoToStartPostion, target, EventKind::Fight);
	co_await Until(rests);
}

void BossOfWorldFightPanel::Hurt(Ref<HeroActionAnimation> figure, float damage) {
	figure->AddDamegeText(AsText(-Truncate(damage)));
}

void BossOfWorldFightPanel::OnClickPassBtn() {
	Stop(show);
	Report();
}

/// When it does not arrive, the skip button reports once more.
void BossOfWorldFightPanel::Report() {
	shown = points.All();
	ShowGrades();
	Open<LoadingPanel>();
	ServicesDataMethod::reportScore(RankLists::WorldBoss, points.All());
}
