#pragma once

#include "game/ui/dialogs/ConfirmPanel.h"

#include <memory>

struct PropInfo;

/// Asks about one item: its icon shows how many the player owns, and tells about it when pressed.
class SmallHintWithIconPanel : public Dialog<SmallHintWithIconPanel, ConfirmPanel> {
public:
	/// Only the type and id of the item count. An empty caption for the second button leaves only the first.
	void Init(std::string title, std::string desc, std::string trueBtnName, std::string falseBtnName,
	          const PropInfo &propInfo, Action TrueCallback, Action FalseCallback,
	          Align textAnchor = Align::MiddleCenter, bool IsIgnoreStop = false);

	void Created() override;

private:
	int type = 0, id = 0;
};
