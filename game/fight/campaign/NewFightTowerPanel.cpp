/*
 * Shows the ladder: the map of the present chapter, the next layer with its drops and enemies, and
 * the idle rewards. ResetUI redraws all of it from the saved ladder, then pays a finished
 * chapter's reward and tells the new chapter's plot; it runs at the start, after the pages have
 * turned and when another panel asks for it. Frame only keeps the idle time current. The enemies
 * listed live in the panel's own record, from which their cards are filled when tapped.
 */
#include "game/fight/campaign/NewFightTowerPanel.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/campaign/NewFightSquarePanel.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/fight/replay/views/UnitCard.h"
#include "game/fight/replay/views/UnitLooks.h"
#include "game/items/PropInfo.h"
#include "game/items/rewards/DropPreview.h"
#include "game/items/rewards/RewardList.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/save/Records.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/HintPlotType.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/Attributes.h"
#include "game/units/MonsterInfo.h"
#include "game/world/WorldRecords.h"
#include "tables/group_chapters_def.h"
#include "tables/group_layers_def.h"

#include <algorithm>

COMPONENT_NAME(NewFightTowerPanel)
SCREEN(
    NewFightTowerPanel, .world = [] { return 0.5f; }, .hidesHealth = true, .hasMusic = true)
COMPONENT_NAME(NewFightTowerHangUpSlider)

namespace {

enum : int {
	TimePassed = 831,
	NothingGathered = 15581,
	Cleared = 2294,
	ToNextChapter = 2304,
	ChapterReward = 2445,
	AtMostHours = 2457,
	Conditions = 4702,
	AllCleared = 20261
};
using Tower = NewFightTowerModule;

constexpr int StoryBeforeChapters = 15002; ///< chapter n has the nth plot after it

/// In red once nothing more gathers.
std::string InIdleColour(const std::string &text) {
	return Format("<color={0}>{1}</color>", Tower::IdleSeconds() >= Tower::MostIdleSeconds ? "#ab0e0e" : "#332618",
	              text);
}

// The chapter must have a row, which ResetUI makes sure of. With 10 layers and Lv 10 this stays at
// index 9, and it does not fall below 0 for a chapter without layers.
int ShownLayerIndex() { return std::max(std::min(Tower::Ladder().Lv, int(Tower::Chapter()->layers().size()) - 1), 0); }

} // namespace

void NewFightTowerPanel::Created() {
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Content/Right/Fight", &NewFightTowerPanel::OnClickFightBtn);
	OnClick("Content/Right/HangUp", &NewFightTowerPanel::OnClickHangUp);
	OnClick("HangUpUI/TrueBtn", [this] { At("HangUpUI")->Show(false); });
	if (AudioPanel::Me) AudioPanel::Me->SetBGAudio("OldBG");
}

void NewFightTowerPanel::FirstFrame() { ResetUI(); }

void NewFightTowerPanel::Frame() {
	int seconds = Tower::IdleSeconds();
	// Frame runs far more often than the second changes, so the text is built only when the number
	// differs from the one last shown.
	if (std::exchange(shownSeconds, seconds) != seconds)
		SetText("Content/Right/Time", InIdleColour(Countdown(seconds)));
}

void NewFightTowerPanel::ResetUI() {
	// The first visit starts the idle count; until then IdleSeconds stays at 0.
	if (Tower::Ladder().HangUpTime == 0) {
		TalkingDataMoudle::GameEventMonitor("第一次进入航海日记");
		Tower::Ladder().HangUpTime = TimeFormat::GetNowSecondsTime();
	}
	bool hasChapter = CSV::group_chapters_def::Get(Tower::Ladder().NowChapter) != nullptr;
	// The button goes away only when there is nothing left to do: no chapter row, or the last
	// chapter complete.
	At("Content/Right/Fight")->Show(hasChapter && (!Tower::IsChapterComplete() || Tower::NextChapter()));
	// What follows uses the chapter's row without asking again.
	if (!hasChapter) return;
	ShowMap();
	ShowLayer();
	// ResetUI can come again while the last task still waits for the reward panel. Without the
	// stop, both would go on to open the plot.
	Stop(telling);
	telling = Run(RewardAndStory());
}

// The reward comes first, and the plot waits until its panel is gone. A reward already claimed
// yields nothing, so the task may run on every redraw.
Task NewFightTowerPanel::RewardAndStory() {
	if (auto rewards = Tower::ClaimChapterReward())
		if (auto panel = Open<ShowRewardPanel>()) panel->Init(Word(ChapterReward), *rewards, 0, "", nullptr);
	while (ShowRewardPanel::Me) co_await NextFrame();
	const NewFightTowerSystem &ladder = Tower::Ladder();
	// A chapter in the saved list has had its plot. Otherwise chapter 2, for example, opens plot
	// 15004.
	if (WorldRecords::Has(ladder.PlayerPlotChapterList, ladder.NowChapter)) co_return;
	if (auto story = Open<HintPlotPanel>())
		story->Init(StoryBeforeChapters + ladder.NowChapter, 0, HintPlotType::新战斗推图章节剧情);
}

void NewFightTowerPanel::ShowMap() {
	// The order matters: the values 0, 1 and 2 become part of the sprite names LvState_0 to
	// LvState_2.
	enum { Ahead, Present, Beaten };
	const auto &chapter = *Tower::Chapter();
	NodeRef map = At("Content/Left/Image");
	map->Get<Image>()->sprite = LoadSprite::GetNewFightType(Format("Map_{0}", chapter.id()));
	// Markers of the last drawing would otherwise stay under the new ones.
	DeleteNoUsePanel::DeleteChild(map, "");
	for (int index = 0; index < chapter.layers().size(); index++) {
		// With Lv 3, layers 0 to 2 are Beaten, 3 is Present and the rest are Ahead. In a complete
		// chapter the first test wins for all of them, so none is Present.
		int state = index < Tower::Ladder().Lv ? Beaten : index == ShownLayerIndex() ? Present : Ahead;
		NodeRef marker = PanelUtil::CloneObj(At("Content/Left/Item"), map);
		marker->name = AsText(index);
		marker->Get<Image>()->sprite = LoadSprite::GetNewFightType(Format("LvState_{0}", state));
		marker->Get<Image>()->NativeSize();
		if (state == Present) marker->pivot = {0.5f, 0.15f};
		marker->SetLocalPos({float(chapter.layers_coord_x()[index]), float(chapter.layers_coord_y()[index])});
	}
}

void NewFightTowerPanel::ShowLayer() {
	SetText("Content/Right/Lv",
	        DescFormat::GetDesc(Tower::Chapter()->name()) + "  " +
	            (Tower::IsChapterComplete() ? Word(Cleared) : Format(Word(Words::StageNumber), ShownLayerIndex() + 1)));
	SetText("Content/Right/Fight/Text", Word(Tower::IsChapterComplete() ? ToNextChapter : Words::Challenge));
	// In a complete chapter this is still its last layer, so its enemies stay listed while a next
	// chapter waits, but its drops are hidden.
	auto *layer = CSV::group_layers_def::Get(Tower::GetNowLayerID());
	bool isAhead = layer && !Tower::IsChapterComplete(); // nobody wins the last one twice
	bool isLast = Tower::IsChapterComplete() && !Tower::NextChapter();
	At("Content/Right/T1")->Show(!isLast);
	SetText("Content/Right/End", isLast ? Word(AllCleared) : "");
	At("Content/Right/T2")->Show(isAhead);
	Find<RewardList>("Content/Right/Drop")->Show(isAhead ? DropPreview(layer->layers_drop_id()) : Records<PropInfo>());
	// Emptied even if nothing is loaded afterwards, so that a fully cleared campaign lists no
	// enemies.
	enemy = {};
	if (layer && !isLast) NewFightTypeModule::InitMonsterUnit(enemy, layer->monster_gather_id());
	ShowEnemies();
}

void NewFightTowerPanel::ShowEnemies() {
	NodeRef list = At("Content/Right/Monster/Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(list, "");
	for (const auto &[column, units] : enemy.MonsterSquareDic)
		for (const auto &unit : units) {
			NodeRef item = PanelUtil::CloneObj(At("Content/Right/Monster/Item"), list);
			item->name = AsText(unit->UnitIndex);
			item->Find<Image>("Icon")->sprite = UnitLooks::Icon(*unit);
			// The handler copies the item and the pointer to the unit, because the loop's own
			// variables are gone by the time of the click.
			item->Get<Button>()->click.Add([=, this] { OnClickMonsterItem(item, *unit); });
		}
}

void NewFightTowerPanel::OnClickMonsterItem(NodeRef item, const FightUnit &unit) {
	auto card = Find<UnitCard>("UnitInfo");
	// The cast turns a negative index into a huge one, so a single comparison rejects both ends.
	// If Toggle returns false, the card is not filled.
	if (size_t(unit.UnitIndex) >= enemy.MonsterUnitList.size() || !card->Toggle(item)) return;
	MonsterInfo &monster = *enemy.MonsterUnitList[unit.UnitIndex];
	float attack = NewFightTypeModule::GetMonsterAttrib(monster, Attributes::AllAttacks);
	card->ShowValues(
	    {{UnitLooks::Name(unit), attack, NewFightTypeModule::GetMonsterAttrib(monster, Attributes::AllDefences),
	      unit.ViewRange, unit.MaxHp}});
	card->ShowSkills(unit, attack);
}

void NewFightTowerPanel::OnClickFightBtn() {
	// While the pages turn, the ladder is already in the new chapter but the screen still shows
	// the old one, so a press is ignored.
	if (turning.Running()) return;
	// An unfinished chapter leads to the line-up. A complete one moves on if it can, and otherwise
	// tells what the next chapter asks for; without a next chapter nothing happens.
	if (!Tower::IsChapterComplete()) {
		if (auto lineUp = Open<NewFightSquarePanel>()) lineUp->Init(Tower::GetNowLayerID());
	} else if (Tower::EnterNextChapter()) {
		turning = Run(TurnPages());
	} else if (Tower::NextChapter()) {
		TellConditions();
	}
}

void NewFightTowerPanel::TellConditions() {
	if (auto hint = Open<ShowHintInfoPanel>()) hint->Init(Word(Conditions), Tower::ConditionsOfNextChapter());
}

Task NewFightTowerPanel::TurnPages() {
	// Three pages, half a second in all.
	static constexpr double PageTimes[] = {0.2, 0.1, 0.2};
	NodeRef book = At("Content/Books");
	book->Show(true);
	for (int page = 0; page < int(std::size(PageTimes)); page++) {
		book->Child(page)->Show(true);
		co_await Seconds(PageTimes[page]);
		book->Child(page)->Show(false);
	}
	book->Show(false);
	// The redraw waits for the last page, so the new map, its reward and its plot appear after the
	// turning.
	ResetUI();
}

void NewFightTowerPanel::OnClickHangUp() {
	// The time has to be read before the claim, which sets the count back to zero when it pays
	// something.
	std::string time = InIdleColour(Word(TimePassed) + TimeFormat::GetTimeFormat_2(Tower::IdleSeconds(), "时分", ""));
	Records<PropInfo> rewards = Tower::ClaimIdleRewards();
	At("HangUpUI")->Show(true);
	SetText("HangUpUI/HangUpTime", Format("{0}\n({1})", time, Format(Word(AtMostHours), Tower::GetMaxHangUpTime())));
	SetText("HangUpUI/Null", rewards.empty() ? Word(NothingGathered) : "");
	Find<RewardList>("HangUpUI/Rewards")->Show(rewards);
}

void NewFightTowerHangUpSlider::Frame() {
	// The cast keeps this from being a division of whole numbers, which would stay 0 until the
	// very end. After 21600 seconds the bar is half full.
	node->Get<Image>()->fill.amount = float(Tower::IdleSeconds()) / Tower::MostIdleSeconds;
}
