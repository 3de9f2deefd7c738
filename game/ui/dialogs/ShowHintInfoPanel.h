#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <optional>

/// Tells the player something.
class ShowHintInfoPanel : public Dialog<ShowHintInfoPanel>, public GuideTarget {
public:
	/// Without a title the line below it goes too. With `isDropDown` a long text can be scrolled. Also ends the waiting
	/// for an answer of the server.
	void Init(std::optional<std::string> title, std::string desc, bool IsHaveRet = true,
	          Align alignment = Align::MiddleCenter, bool isDropDown = false);
	Vec3 GetGuidePosition(int guideID) const override { return PositionOf(At("Button")); }

	void Created() override;

private:
	void Close();
	/// Asks for a rating when the last achievement of the first group has been rewarded.
	static void ShowEvaluatePanel();
};
