/*
 * Runs the cleaning riddle around DustCleanUp, which holds the dirt and measures how much is gone.
 * This page does the paying: BuyPortion takes a tool and raises MaxScrapePara, the share that may
 * be cleaned, while DustCleanUp moves ScrapePara after it. Wiping asks for a portion through
 * ConsumableMaterial when the last one is used up; a knock buys one each time.
 */
#include "game/world/riddles/pages/CleanPage.h"

#include "engine/base/Random.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/tweens/Move.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/riddles/pages/DustCleanUp.h"
#include "tables/puzzle_action.h"

COMPONENT_NAME(CleanPage)

static constexpr int Cleaning = 1756;
static constexpr double Pause = 0.5; ///< seconds between two knocks, and between two toasts

void CleanPage::Created() {
	PuzzlePage::Created();
	SetText("Title", Word(Cleaning));
	SetText("True/Text", Word(Words::Confirm));
	OnClick("True", [this] { host->Confirm("_清理_"); });
	OnClick("Knock", &CleanPage::Knock);
}

bool CleanPage::Begin(int puzzleID) {
	row = CSV::puzzle_action::Get(puzzleID);
	if (!row) return false;
	// BuyPortion divides by need_value, and without a positive maximum no portion could raise the
	// paid share.
	if (!(row->need_value() > 0 && row->one_value_max() > 0)) {
		Log::Error("puzzle_action {0}: its portions clean nothing", puzzleID);
		return false;
	}
	auto action = DustCleanUp::ActionType(row->action_type());
	bool isKnocked = action == DustCleanUp::ActionType::敲击;
	At("Knock")->Show(isKnocked);
	At("Hand")->Show(!isKnocked && !PlayerData::Me->explorationSchedule->IsLookPuzzleCleanGuide);
	InitHandMove();
	ShowHint();
	SetText("Label", DescFormat::GetDesc(row->ui_tips2()));
	ShowPicture(At("Picture"), Format("CleanBG/{0}", row->res()));
	ShowPicture(At("Picture/Dirt"), Format("CleanBG/{0}", row->mask_res()));
	// This has to follow ShowPicture, because Init takes the size and the pixels of the dirt from
	// its sprite.
	Find<DustCleanUp>("Picture/Dirt")
	    ->Init(
	        Progress(), [this] { ConsumableMaterial(); }, [this] { host->Solved(); }, action);
	return true;
}

void CleanPage::Frame() {
	if (!nature) return;
	Find<Image>("Slider/Image")->fill.amount = float(Progress().ScrapePara);
	SetText("Num", Fixed(Progress().ScrapePara * 100, 0) + "%");
	ShowAsReady(At("Knock"), Progress().ScrapePara < 1);
}

void CleanPage::ShowHint() {
	Uncovered::Keep(Find<Text>("Hint"), [row = row] {
		Cost tool{row->need_item_type(), row->need_item_id()};
		std::string hint = DescFormat::GetDesc(row->ui_tips1());
		return tool.type > 0 ? Format("{0}    {1}{2}{3}", hint, PropModule::GetPropName(tool.type, tool.id),
		                              Word(Words::Colon), tool.Owned())
		                     : hint;
	});
}

void CleanPage::InitHandMove() {
	Find<Move>("Hand")->Init({0, -80}, {120, 0}, 0.3f, [this] { InitHandMove(); });
}

bool CleanPage::BuyPortion() {
	// A tool type of 0 or less makes the portion free. When the payment fails, nothing in the
	// record has changed.
	if (row->need_item_type() > 0 && !Costs{{row->need_item_type(), row->need_item_id(), 1}}.Pay()) return false;
	Progress().MaxScrapePara += Random::Range(row->one_value_min(), row->one_value_max()) / row->need_value();
	ShowHint();
	return true;
}

void CleanPage::ConsumableMaterial() {
	// The purchase is tried on each call; the pause only holds back the toast, as a finger that
	// keeps wiping without tools comes here over and over.
	if (!BuyPortion() && Clock::Game() - ShowHintTime > Pause) {
		ShowHintTime = Clock::Game();
		Toast(Costs::NotEnough);
	}
	PlayerData::Me->explorationSchedule->IsLookPuzzleCleanGuide = true;
	At("Hand")->Show(false);
}

void CleanPage::Knock() {
	// Knocks that come too soon or after the end return before BuyPortion, so they cost no tool.
	if (Clock::Game() - ClickTime <= Pause || Progress().ScrapePara >= 1) return;
	if (!BuyPortion()) return Toast(Costs::NotEnough);
	// Set only after the payment, so a knock that couldn't be paid starts no pause.
	ClickTime = Clock::Game();
	Find<DustCleanUp>("Picture/Dirt")->Knock();
}
