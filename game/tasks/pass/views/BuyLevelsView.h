#pragma once

#include "engine/ui/Panel.h"
#include "game/tasks/pass/GamePass.h"

class CountControl;

/// Sells levels of the pass for diamonds, and shows what they would bring.
class BuyLevelsView : public Panel {
public:
	/// Begins with one level.
	void Init(GamePass::Place place);

	void Created() override;

private:
	void InitBuyExpUI();
	/// Gives how many entries there are.
	size_t ShowPrizes(const std::string &list, const std::vector<GamePass::Tier> &tiers);
	/// Those that he has, or else the first that he could buy.
	std::vector<GamePass::Tier> PaidTiers() const;
	int GetNeedMoney() const;
	void OnClickBuyExpTrueBtn();

	Ref<CountControl> levels;
	GamePass::Place place = GamePass::OnTab;
};
