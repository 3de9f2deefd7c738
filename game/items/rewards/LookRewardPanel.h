/*
 * A dialog to be filled through Init, where entry i of each list belongs to the same reward.
 */
#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <vector>

/// Shows what a reward may bring.
class LookRewardPanel : public Dialog<LookRewardPanel> {
public:
	void Created() override;
	void Init(const std::vector<int> &types, const std::vector<int> &ids, const std::vector<int> &nums);

private:
	void OnClickRewardItem(const NodeRef &item);
	void OnClose() { LoadPanel::ClosePanel(node); }
	void OnClickTrueBtn() { OnClose(); }
};
