/*
 * Ties a row of the exchange table to the state of one element, and leaves the decisions about
 * both to SpecialExchange.
 */
#pragma once

#include "game/ui/dialogs/Dialog.h"
#include "game/world/elements/exchange/SpecialExchange.h"

/// What the old man and his like exchange, and for what.
class MysteriousOldManPanel : public Dialog<MysteriousOldManPanel> {
public:
	void Init(MapWidgetNature &info);

	void Created() override;

private:
	// Holds references to both, so it may be called only once Init has found them.
	SpecialExchange Rules() const { return {*SpecialTab, *ThisMapWidget}; }
	int ExNum() const;
	void InitLeft();
	void InitRight();
	void InitCultivationProgress();
	void InitMaterial();
	void OnClickEx();
	void OnClickRet() { LoadPanel::ClosePanel(node); }

	// Stays null if Init finds no row, which OnClickEx tests before it calls Rules.
	const CSV::part_respond_exchange_special *SpecialTab = nullptr;
	std::shared_ptr<MapWidgetNature> ThisMapWidget;
};
