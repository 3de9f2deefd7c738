#pragma once

#include "engine/ui/Panel.h"
#include "game/tasks/books/BookWatch.h"
#include "game/tasks/pass/GamePass.h"

/// The game pass as the player sees it: his level, and below it either the rewards or the tasks. It stands on the root
/// of CodexPanel and of DayAndWeekTaskPanel, whose layouts hold <passpage> and <passviews>.
class PassPage : public Panel {
public:
	bool standAlone = false;
	FIELDS(standAlone)
	/// Something was claimed, handed in or bought.
	Signal<> changed;

	/// Begins with the rewards.
	void Init();
	/// Shows what is there now, if the page is open.
	void Refresh();
	/// Takes the pictures of a season or festival, which `picture` finds by their names.
	void Dress(const std::function<const Sprite *(const char *)> &picture);
	/// The game service has confirmed a purchase of levels. They are granted, whatever is open.
	static void GetCodexLv(int Num);

	void Created() override;
	void Frame() override;

private:
	enum View { Rewards = 1, Tasks };

	GamePass::Place Place() const { return standAlone ? GamePass::StandAlone : GamePass::OnTab; }
	NodeRef Part(const std::string &path) const { return At("Content/2/" + path); }
	void Write(const std::string &path, std::string text) const { SetText("Content/2/" + path, std::move(text)); }
	void Bind(const std::string &path, std::function<void()> handler);

	void Show(View view);
	void ShowDaysLeft();
	void ShowLevel();
	void InitCodexReward();
	void InitCodexTask();
	void CloneTask(const GamePass::OpenTask &task);

	void OnClickGetReward();
	void OnClickCodexTaskItem(const GamePass::OpenTask &task);
	void OnClickBuyExp();
	void OnClickBuyBox(GamePass::Tier tier);
	void InitHelpUI();

	View ClickCodexTips = Rewards;
	int shownSeason = 0, shownLevel = 0;
	BookWatch watch;
};
