/*
 * Lists the unbeaten monsters of the present map and starts the fight with the first of them.
 * InitFightSystem rebuilds the cards from the table and Land().BossList, and sets ClickMonsterID
 * to the one that is next. OnClickFight stores that id in Land() and opens the boss panel. When a
 * fight of this type is won, the ended event starts UnLocking, which plays the change on the old
 * cards and then rebuilds the list.
 */
#include "game/modes/lost_land/camp/FightPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/fight/encounters/popups/MonsterInfoPanel.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/rewards/DropPreview.h"
#include "game/modes/lost_land/LostLandBossPanel.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/units/Monster.h"
#include "game/world/WorldRecords.h"
#include "tables/lostland_monster_def.h"

#include <cmath>

COMPONENT_NAME(FightPage)

using Boss = CSV::lostland_monster_def;

static constexpr int NobodyLeft = 1674;

void FightPage::Created() {
	OnClick("Fight", [this] { OnClickFight(); });
	// Other fights raise the same event, so the type is checked. A second animation must not start
	// over the first, as both would move the same cards.
	EventFight::ended->Add(*this, [this](FightType type, bool isWon) {
		if (type == FightType::迷失之地挑战 && isWon && !IsUnlocking()) unlocking = Run(UnLocking());
	});
}

void FightPage::Shown() {
	InitFightSystem();
	TaskbarModule::UpdateTaskbarState_Type226();
}

// ClickMonsterID doubles as the mark that nobody has been found yet. The first match in table
// order sets it, and later ones get a locked card. If it is still 0 at the end, the fight button
// hides and the empty text shows.
void FightPage::InitFightSystem() {
	enum : int { ChallengeLevel = 1286 };
	ClickMonsterID = 0;
	Util::RemoveChildren(At("Scroll View/Viewport/Content"));
	for (const Boss &boss : Boss::ms_table) {
		if (boss.monster_map() != Land().MapID || WorldRecords::Has(Land().BossList, boss.id())) continue;
		bool isNext = !ClickMonsterID;
		if (isNext) ClickMonsterID = boss.id();
		InitMonsterItem(boss, isNext);
	}
	int level = LostLandModule::GetLostLandChallengeLv(Land().MapID) + 1;
	SetText("Level", ClickMonsterID ? Word(ChallengeLevel) + AsText(level) : "");
	SetText("Null", ClickMonsterID ? "" : Word(NobodyLeft));
	At("Fight")->Show(ClickMonsterID);
}

/// What it may leave behind, each thing once.
static Records<PropInfo> Spoils(const Boss &boss) {
	// Merged and not appended, so that a thing found in both drops is listed once.
	Records<PropInfo> items = DropPreview(boss.drop_id());
	for (auto &item : DropPreview(boss.drop_extra_id())) DropModule::Merge(items, *item);
	return items;
}

static std::string NamesOf(const Records<PropInfo> &items) {
	std::vector<std::string> names;
	for (auto &item : items) names.push_back(PropModule::GetPropName(item->Type, item->ID));
	return Join(names, "\n");
}

void FightPage::InitMonsterItem(const Boss &boss, bool isNext) {
	NodeRef card = Util::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
	card->name = AsText(boss.id());
	card->At("Lock")->Show(!isNext);
	card->At("Next")->Show(isNext);
	card->Find<Text>("Reward")->text = NamesOf(Spoils(boss));
	auto kind = MonsterKind::Of(boss.monster_id());
	// Without a known kind the card keeps its id, lock and reward, but gets no portrait, name or
	// info button.
	if (!kind) return;
	card->Find<Image>("Icon")->sprite = kind->Portrait();
	card->Find<Text>("Name")->text = kind->name;
	card->Find<Button>("Info")->click.Set([id = boss.monster_id()] {
		if (auto sheet = Open<MonsterInfoPanel>()) sheet->Init(Monster::CreateMonster(id, 0, 1, false, false, 1));
	});
}

// Refused during the animation, because ClickMonsterID may still name the beaten one until the
// list is rebuilt.
void FightPage::OnClickFight() {
	auto *boss = Boss::Find(ClickMonsterID);
	if (IsUnlocking()) return;
	if (!boss) return Toast(NobodyLeft);
	Land().FightMonsterID = ClickMonsterID;
	if (auto panel = Open<LostLandBossPanel>()) panel->Init(boss->monster_id(), Spoils(*boss), FightType::迷失之地挑战);
}

/// The beaten one leaves; the lock of the next one shakes, falls, and takes its cover along.
Task FightPage::UnLocking() {
	constexpr float ShakeTime = 0.8f, FallTime = 0.6f, Angle = 12, Height = 260;
	// The cards wait until the fight's own panel has closed, or the animation would run behind it.
	co_await Until([] { return !LoadPanel::PanelIsActive("FightEventPanel"); });
	NodeRef list = At("Scroll View/Viewport/Content");
	// Counts on the list as it was before the win: the beaten one is first and the next one
	// second. After the last fight there is no second card, so next is checked throughout.
	NodeRef beaten = list->Child(0), next = list->Child(1);
	float cover = next ? next->Find<Image>("Lock")->color.a : 0;
	for (float time = 0; next && time < ShakeTime; time += Clock::Step()) {
		// The sine runs through 0.8 * 30 = 24 radians, almost four full swings of 12 degrees to
		// either side.
		next->At("Lock/Place/Icon")->angles.z = Angle * std::sin(time * 30);
		co_await NextFrame();
	}
	for (float time = 0; beaten && time < FallTime; time += Clock::Step()) {
		// The part grows evenly, but the fall uses its square and so speeds up. Halfway the card
		// is at half its size and the lock has fallen 260 * 0.25 = 65.
		float part = time / FallTime;
		beaten->scale = {1 - part, 1 - part, 1};
		if (next) {
			next->At("Lock/Place/Icon")->SetLocalPos({0, -Height * part * part});
			next->Find<Image>("Lock")->color.a = cover * (1 - part);
		}
		co_await NextFrame();
	}
	// Puts fresh cards in place of the shrunken and shifted ones. The beaten one is left out
	// because its id is looked up in BossList again.
	InitFightSystem();
}
