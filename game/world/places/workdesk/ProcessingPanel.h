#pragma once

#include "game/world/places/PlacePanel.h"

namespace CSV {
class work_desk_def;
}

/// The work desk: its recipes, the order in work, and the ways to hurry it. The second tab leads to the furnace and the
/// anvil. The world stands still while it asks a question.
class ProcessingPanel : public PlaceDialog<ProcessingPanel> {
public:
	bool IsAsking() const { return bool(question); }

	void Created() override;
	void Frame() override;

private:
	void ShowTab(int tab);
	void ListRecipes();
	void ShowWork();
	void ShowProduct(const std::string &path, const CSV::work_desk_def &recipe);
	void Ask(const char *dialog);
	void EndQuestion();

	void ShowOrder(const CSV::work_desk_def &recipe);
	void OnClickProcess(const CSV::work_desk_def &recipe);
	void AskToGiveUp(int question, std::function<void()> confirmed);

	void OnClickFastBtn();
	void ShowSpeedUpTab(int tab);
	void ShowTimeSaved();
	void OnClickSpeedUpTrueBtn();

	NodeRef question; ///< the dialog that stops the world
	int ClickSeedUpUITips = 1;
	int SetMoneyNum = 0; ///< diamonds that are being paid
};
