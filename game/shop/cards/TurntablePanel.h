#pragma once

#include "game/ui/dialogs/Dialog.h"

class PrizeWheel;

/// The month card's turntable. A draw is made and given at once; the pointers only show it.
class TurntablePanel : public Dialog<TurntablePanel> {
public:
	void Created() override;
	void Frame() override;

private:
	bool FollowIssue();
	void CreatLuckyDraw();
	void ShowState();
	void SetButtonName();
	Task InitRewardDesc();
	void InitPrizesViewUITrans();

	bool CanDraw();
	void OnClickDiamondDraw();
	void OnClickTicketDraw();
	void OnClickReset();
	static void StartSpin(const std::vector<int> &prizes, bool grand);
	Task Spin(std::vector<int> prizes, bool grand);
	static void ShowDropHint(const std::vector<int> &prizes, bool grand);

	Ref<PrizeWheel> wheel;
	std::vector<int> PrizeIndex; ///< the prize of each sector
	int shownIssue = 0;
	bool IsStart = false;
	/// The button for diamonds may just have taken the place of the one for tickets, so it asks until he has agreed.
	bool isAfterTicket = false;
};
