#pragma once

#include "game/modes/ranks/RankScreen.h"
#include "game/modes/wheelbattle/WheelStages.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

namespace WheelBattle {

/// Who has come how far in the wheel battle.
class WheelBattleRankListPanel : public Dialog<WheelBattleRankListPanel, RankScreen>, public GuideTarget {
public:
	void Created() override;
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	int Row() const override { return 12; }
	double GoodFor() const override { return 600; }
	std::string ScoreText(const std::string &score) const override { return WheelStages::NameOf(ToInt(score)); }
};

} // namespace WheelBattle
