/*
 * Shows what one locked box asks for and lets the explorer meet it. Init keeps the row of the box
 * and names the button after the first term; OnClickTrueBtn branches on that same term, so the two
 * switches have to agree. Items, attributes and bosses are settled at once through BoxTerms, a
 * fight only when EventFight reports that it was won, and a helper's stay when his time has run
 * out. The private UnLock merely reports success and closes the panel.
 */
#include "game/modes/lost_land/events/LostLandUnLockPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/SkillSetPanel.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/camp/LostLandChildPanel.h"
#include "game/modes/lost_land/events/BoxTerms.h"
#include "game/modes/lost_land/events/LostLandTrellisPanel.h"
#include "game/save/PlayerData.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/PlotSequel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Monster.h"
#include "tables/lostland_grid_def.h"

COMPONENT_NAME(LostLandUnLockPanel)
SCREEN(LostLandUnLockPanel, .taps = Screen::Guided)

void LostLandUnLockPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] { OnClickTrueBtn(); });
	OnClick("Details", [this] {
		if (auto details = box ? Open<LostLandTrellisPanel>() : nullptr) details->Init(box->id());
	});
	// The fight is decided long after Fight has returned, so the box is opened from this event.
	// The type is compared because fights of other kinds are reported here too, and a lost one
	// leaves the panel as it was.
	EventFight::ended->Add(*this, [this](FightType type, bool isWon) {
		enum : int { Found = 1697 };
		if (!box || type != FightType::迷失之地格子解锁 || !isWon) return;
		LostLandModule::UnLockBox(box->id());
		UnLock();
		Toast(Found);
	});
}

void LostLandUnLockPanel::Init(int id) {
	enum : int { HandOver = 1160 };
	box = CSV::lostland_grid_def::Get(id);
	if (!box) return LoadPanel::ClosePanel(node);
	SetText("Title", DescFormat::GetDesc(box->grid_desc()));
	SetText("Desc", DescFormat::GetDesc(box->unlock_desc()));
	SetText("Terms", BoxTerms(*box).GetTaskDesc());
	switch (BoxTerms(*box).First()) {
	case BoxTerms::Skill: return SetText("True/Text", Word(Words::GoThere));
	case BoxTerms::Monster: return SetText("True/Text", Word(Words::Challenge));
	case BoxTerms::Handyman: return ShowStay();
	case BoxTerms::Attribute:
	case BoxTerms::Bosses:
		ShowAsReady(At("True"), BoxTerms(*box).AreMet());
		return SetText("True/Text", Word(Words::Unlock)); // nothing is handed over
	default: return SetText("True/Text", Word(HandOver));
	}
}

void LostLandUnLockPanel::OnClickTrueBtn() {
	enum : int { NotMetYet = 1632 };
	if (!box) return LoadPanel::ClosePanel(node);
	switch (BoxTerms(*box).First()) {
	case BoxTerms::Skill: Open<LostLandChildPanel>(); return LoadPanel::ClosePanel(node);
	case BoxTerms::Monster: return Fight();
	case BoxTerms::Handyman: return OnClickStay();
	// When the terms are not met the panel stays open, so the player can come back to it.
	default: BoxTerms(*box).UnLock() ? UnLock() : Toast(NotMetYet);
	}
}

// A helper who stays there

void LostLandUnLockPanel::Frame() {
	// Drawn anew in each frame because the time runs down, and because a helper may be sent from
	// the list that OnClickStay opens.
	if (box && BoxTerms(*box).First() == BoxTerms::Handyman) ShowStay();
}

void LostLandUnLockPanel::ShowStay() {
	enum : int { Station = 1527, StaysHere = 1684, AtWork = 1700 };
	auto mark = [](bool isDone) { return isDone ? Word(Words::IsMet) : InRed(Word(Words::IsNotMet)); };
	auto handyman = HandyManModule::GetLostLandHandyman(box->id());
	// Without a helper the whole stay is shown, which the table gives in hours: 2 becomes 7200
	// seconds. With one it is what remains of his stay.
	double left = handyman ? HandyManModule::GetLostLandNeedTime(*handyman) : box->unlock_term_paras3()[0] * 3600;
	// Exactly 0 still counts as running. OnClickStay draws the line at the same place, so the
	// label and the click agree.
	bool isOver = left < 0;
	SetText("Terms", Format(Word(StaysHere), BoxTerms(*box).GetTaskDesc(), mark(handyman != nullptr)) + "\n" +
	                     TimeFormat::GetTimeFormat_2(int64_t(left), "时分秒", ":") + mark(isOver));
	SetText("True/Text", Word(isOver ? Words::Unlock : handyman ? AtWork : Station));
	// Ready when a click achieves something: sending a helper or ending his stay. In between it
	// only brings the toast that he is busy.
	ShowAsReady(At("True"), isOver || !handyman);
}

void LostLandUnLockPanel::OnClickStay() {
	enum : int { Busy = 1693, Found = 1697 };
	auto handyman = HandyManModule::GetLostLandHandyman(box->id());
	if (!handyman) {
		if (auto list = Open<HandymanListPanel>()) list->Init(HandymanListPanel::LostLandBox);
		return;
	}
	if (HandyManModule::GetLostLandNeedTime(*handyman) >= 0) return Toast(Busy);
	HandyManModule::LeaveLostLand(*handyman);
	LoadPanel::ClosePanel(node);
	Toast(Found);
}

static void FightGuardian(const CSV::lostland_grid_def &box) {
	auto monster = Monster::CreateMonster(Truncate(box.unlock_term_paras1()[0]), 0, 1, false, false, 1);
	// The listener in Created waits for this very fight type; with another one a victory would not
	// open the box.
	if (auto panel = Open<SkillSetPanel>()) panel->Init(monster, 0, false, false, FightType::迷失之地格子解锁);
}

// Carries on to the fight for the plot type that Fight hands to HintPlotPanel. It belongs to no
// panel, so it looks the box up by the grid that was clicked last, and does nothing if that one
// names no monster.
static const PlotSequel::Of guardiansWord(HintPlotType::迷失之地格子解锁, [] {
	auto *box = CSV::lostland_grid_def::Get(PlayerData::Me->ThisLostLandInfo->NowClickGridID);
	if (box && !box->unlock_term_paras1().empty()) FightGuardian(*box);
});

/// A guardian who has something to say says it first.
void LostLandUnLockPanel::Fight() {
	// For a guardian the first number of this column is the plot he speaks, 0 for none; for a
	// helper ShowStay reads the same column as hours.
	if (int story = Truncate(box->unlock_term_paras3()[0])) {
		if (auto panel = Open<HintPlotPanel>()) panel->Init(story, 1, HintPlotType::迷失之地格子解锁);
		return;
	}
	FightGuardian(*box);
}

void LostLandUnLockPanel::UnLock() {
	enum : int { Unlocked = 1633 };
	Toast(Unlocked);
	LoadPanel::ClosePanel(node);
}
