#pragma once

#include "game/home/invasion/InvasionDialog.h"

/// Where the player chooses a map and a level to defend, and goes there.
class HomeInvasinEntryPanel : public InvasionDialog<HomeInvasinEntryPanel> {
public:
	/// Draws everything anew; what is chosen stays so.
	void Init();
	Vec3 GetGiftPosition() const { return At("PushBtn")->WorldPos(); }
	/// Offers the packs that help with the defence. False when none can be bought.
	static bool PushMultipleGift();

	void Created() override;
	void FirstFrame() override { Init(); }

private:
	void InitLeft();
	void InitRight();
	void InitLvInfo();
	void InitDrop();
	void ChooseMap(int MapID);
	void OnClickMapItem(int MapID);
	bool CanStart() const;
	void OnClickTrueBtn();

	int ClickMapID = 0, ClickLvID = 0;
};
