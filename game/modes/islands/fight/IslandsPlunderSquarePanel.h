#pragma once

#include "game/fight/lineups/SquareBase.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

namespace IslandsPlunder {

/// The line-up with which the player fights for an island, or for a place in its queue. Who stands on another island
/// of his cannot come along.
class IslandsPlunderSquarePanel : public Dialog<IslandsPlunderSquarePanel, SquareBase>, public GuideTarget {
public:
	void Init(std::shared_ptr<Island> island, ChallengeType type);
	void Created() override;
	void OnClickFightBtn() override;
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	void InitMonsterUnit() override;
	void LoadHero() override {} ///< he is put there anew each time
	/// The hero goes only where the player puts him.
	void ArrangeUnits(const std::vector<Member> &pets) override { LineUpScreen::ArrangeUnits(pets); }
	bool IsListed(const Pet &pet) const override;
	int WhyNobodyElse() const override;
	int RulesText() const override { return 2853; }
	void BeginFight(const Json &answer);

	std::shared_ptr<Island> island;
	ChallengeType challengeType = ChallengeType::Attack;
};

} // namespace IslandsPlunder
