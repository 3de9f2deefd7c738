#pragma once

#include "game/world/places/PlacePanel.h"

/// Warns before a fight for which the player is badly prepared.
class SpecialFightHintPanel : public PlaceDialog<SpecialFightHintPanel> {
public:
	/// The left button runs the callback, the right one backs away.
	void Init(std::string Desc, std::string hint, std::string LeftBtnName, std::string RightBtnName, std::function<void()> callback);

	void Created() override { ClosesOn({"Fight", "Away"}); }
};
