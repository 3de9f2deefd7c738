#pragma once

#include "game/world/elements/ElementPopup.h"

namespace NewMap_2 {

/// The card of a place on an exploration map that leads to another screen. It can also let a place be worked at, for
/// what the player has at home.
class OutMapPageJumpPanel : public Dialog<OutMapPageJumpPanel, WorkPopup> {
public:
	void Init(int WidgetID, std::function<void()> callback);

	/// What the work takes, the work itself, and what it brings.
	using WorkPopup::InitState_1;
	using WorkPopup::InitState_2;
	void InitState_3() override;

private:
	ElementCost Cost() const override { return {*row, ElementBag::Backpack()}; }
	void OnClickBtn() override;
	void OnClickRet() override;

	std::function<void()> callback;
};

} // namespace NewMap_2
