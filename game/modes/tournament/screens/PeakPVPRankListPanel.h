#pragma once

#include "game/app/Singleton.h"
#include "game/modes/tournament/PeakPVPBaseInfo.h"

struct LoadRankInfo;

namespace PeakPVP {

/// The rankings of the cups that are over.
class PeakPVPRankListPanel : public Singleton_Simple<PeakPVPRankListPanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void OnClickStage(int match);
	void InitRankList(LoadRankInfo &list);
	/// In place of another cup's rows, and of the player's place there.
	void Clear(const std::string &why);

	int chosen = 0; ///< its match
	bool isAwaited = false;
};

} // namespace PeakPVP
