#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace IslandsPlunder {

/// What finished stays have brought, a page for each. All of it has been given already.
class IncomeAndRecord : public Dialog<IncomeAndRecord> {
public:
	void Created() override;

private:
	void TipsChange(int page);
	int tipsCount = 0;
};

} // namespace IslandsPlunder
