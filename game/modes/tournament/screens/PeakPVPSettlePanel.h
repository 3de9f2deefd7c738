#pragma once

#include "game/app/Singleton.h"
#include "game/fight/engine/records/NewFightData.h"

#include <memory>

namespace PeakPVP {

/// How a battle of the tournament has ended. It goes on by itself.
class PeakPVPSettlePanel : public Singleton_Simple<PeakPVPSettlePanel> {
public:
	/// Without a fight where there was none.
	void Init(std::shared_ptr<NewFightData> fight);
	void OnClose();

	void Created() override;
	void Frame() override;

private:
	void OnClickNext();
	void OnClickLookBtn();

	std::shared_ptr<NewFightData> fightData;
	int fightResult = 1;
	float timer = 10;
};

} // namespace PeakPVP
