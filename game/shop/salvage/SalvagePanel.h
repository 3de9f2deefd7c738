#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/shop/salvage/SalvageDraw.h"
#include "game/ui/dialogs/Dialog.h"

/// The salvage: pools that drift on the sea, the page of one of them, the rope that fetches it, and what came up.
class SalvagePanel : public Dialog<SalvagePanel, ShopView> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	/// Looks again how much of everything the player has.
	void UpdateCount();
	/// Where the pool's gift button is, while that is shown.
	Vec3 GetGiftPosition() const;
	/// Asks whether to buy the tickets that are missing for so many rolls of the chosen pool.
	void OpenInsufficientPropsTipsPanel(int rolls);

private:
	SalvageDraw Pool() const { return SalvageDraw(*pool); }
	void BindPage();
	void ShowPools();
	void UpdateBoxRedPoint();
	void InitSecondaryUI(const CSV::lucky_draw &row);
	void InitTotalDrawData();
	void OnClickDrawTreasureChest(bool isChest);
	void PushNoviceBenefit(bool IsAuto);

	void OnClickDraw(int rolls);
	void Extract(const CSV::lucky_draw &row, int rolls);
	Task ExtractResult(SalvageDraw::Result result);
	Task StartSalvage(bool isPrecious);

	// SalvageDialogs.cpp
	void BindDialogs();
	/// For what is missing for so many rolls, which follow the purchase; without any for one ticket.
	void OnClickOpenInsufficientPropsPanel(int rolls);
	void OnClickConfirmDiamondToCurrency();
	void SetExchangePanelCount();
	void InitHelp();
	void InitProbabilityPropPanel(int group);

	const CSV::lucky_draw *pool = nullptr;
	bool isBusy = false;
	int lastRolls = 1, rollsAfterPurchase = 0;
};
