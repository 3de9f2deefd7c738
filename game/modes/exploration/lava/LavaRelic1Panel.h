#pragma once

#include "game/modes/exploration/lava/LavaRelicPanel.h"

namespace NewMap_2::LavaMap {

/// The first relic: a stone dragon has riddles, and a bowl into which the answer to each is put.
class LavaRelic1Panel : public Dialog<LavaRelic1Panel, LavaRelicPanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void InitRiddle();
	void InitPropUI();
	void OnClickEnshrine();

	std::shared_ptr<PropInfo> EnshrineProp; ///< what he has chosen
};

} // namespace NewMap_2::LavaMap
