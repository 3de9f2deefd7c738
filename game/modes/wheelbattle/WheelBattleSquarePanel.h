#pragma once

#include "game/fight/lineups/SquareBase.h"
#include "game/ui/dialogs/Dialog.h"

namespace WheelBattle {

/// The line-up for the wheel battle. Everybody has the wounds of his last fight, and the fallen stay out until they are
/// revived.
class WheelBattleSquarePanel : public Dialog<WheelBattleSquarePanel, SquareBase> {
public:
	/// For the stage that comes next.
	void Init();
	void Created() override;
	void OnClickFightBtn() override;
	/// Somebody is whole again. The line-up that is being arranged stays.
	void Revived();

	static bool IsAlive(const Member &member);

protected:
	void InitMonsterUnit() override;
	void LoadHero() override;
	bool IsListed(const Pet &pet) const override;
	bool MayPlace(const Member &member) const override { return IsAlive(member); }
	int WhyNobodyElse() const override;
	int RulesText() const override { return 2751; }

private:
	bool IsAnybody(bool alive) const;
	void ShowStage();
	void BeginAnew();
	void ShowOldWounds();
	void OnClickResetMonster();
};

} // namespace WheelBattle
