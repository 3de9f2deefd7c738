#pragma once

#include "game/ui/dialogs/Dialog.h"

/// One of the platform's own leaderboards, which only the iPhone build has. Elsewhere its list stays empty.
class LeaderboardPanel : public Dialog<LeaderboardPanel> {
public:
	/// 1 days, 2 animals, 3 things made, 4 the score of the achievements.
	void Init(int ID);
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	Task Load();
	void ShowList();
	void ShowOwn();
	int OwnValue() const;

	int RankType = 1;
	double since = 0; ///< real seconds at which the loading began
	bool isLoaded = false;
};
