#pragma once

#include "engine/ui/Panel.h"
#include "game/tasks/pass/GamePass.h"

struct Sprite;

/// Shows the best of a paid tier beside the best of the free one, and leads to buying it.
class TierPreview : public Panel {
public:
	void Init(GamePass::Tier tier, GamePass::Place place);

	void Created() override;

private:
	void ShowTier(const std::string &row, GamePass::Tier tier, GamePass::Place place);
	void OnClickBuyBoxUITrueBtn();

	int CodexShopID = 0; ///< the package
};
