#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace IslandsPlunder {

/// Explains the tile challenge on four pages. It closes behind the last one.
class ElimimateExplainPanel : public Dialog<ElimimateExplainPanel> {
public:
	void Created() override;

private:
	static constexpr int MaxPage = 4;
	void ShowPage(int page);
	int PageIndex = 1;
};

} // namespace IslandsPlunder
