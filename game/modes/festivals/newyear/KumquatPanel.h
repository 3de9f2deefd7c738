#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace SpringFestival {

/// The kumquat tree, which grows with seaweed manure and bears something each fifth level.
class KumquatPanel : public Dialog<KumquatPanel> {
public:
	void Created() override;
	void FirstFrame() override { InitRewards(); }

private:
	void InitTree();
	void InitRewards();
	void OnClickResetKumquat();
};

} // namespace SpringFestival
