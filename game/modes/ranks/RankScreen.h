#pragma once

#include "engine/ui/Panel.h"
#include "game/modes/ranks/Ranking.h"

namespace CSV {
class rank_list_def;
}

/// Base of the screens that show a rank list: this period's and the last one's, the player's own place and what the
/// places pay. It loads the list when the one at hand is too old, and claims what waits. Layouts fill it with
/// <rankscreen>. A mode says which row of rank_list_def it shows, and what differs:
///
///     int Row() const override { return 12; }
///     std::string ScoreText(const std::string &score) const override { return WheelStages::NameOf(ToInt(score)); }
class RankScreen : public Panel {
public:
	void Created() override;
	void FirstFrame() override { GetRankList(); }
	virtual void OnClose();

protected:
	/// Of rank_list_def.
	virtual int Row() const = 0;
	virtual std::string ScoreText(const std::string &score) const { return score; }
	virtual void ShowRow(NodeRef item, const RankRow &row) {}
	/// What the places pay.
	virtual void ShowRewards();
	/// Some lists never begin anew, so there is no last period and no reward.
	virtual bool HasPeriods() const { return true; }
	/// For how many seconds a loaded list is good enough, and whether what waits in it is claimed all the same.
	virtual double GoodFor() const { return 300; }
	virtual bool ClaimsAnyway() const { return true; }
	/// Claims what waits in the list.
	virtual void ClaimRewards();

	/// Shows what is at hand, and loads the list when that is too old or lacks what the player has done.
	void GetRankList();
	int ListID() const;
	bool ShowsLast() const { return showsLast; }

private:
	const CSV::rank_list_def *Def() const;
	Task FollowAfterSleep();
	void Init();
	void ShowPeriod(bool last);
	void Finish();

	bool showsLast = false, isLoading = false;
	int toldTo = 0; ///< the list that was last loaded once more for his score
};
