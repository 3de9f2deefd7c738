#pragma once

#include "game/fight/encounters/fight/EventFight.h"
#include "game/fight/encounters/views/EventScreen.h"
#include "game/ui/dialogs/Dialog.h"

/// A fight on a map as the player sees it: the three fighters, the log, his gear, and what he has won. The fight itself
/// is an EventFight. Nearly all come here through the SkillSetPanel.
class FightEventPanel : public Dialog<FightEventPanel, EventScreen> {
public:
	/// `SetFightTimes` fights in a row, against the monster's team. A fight that cannot begin closes the screen.
	void Init(int EventID, std::shared_ptr<MonsterInfo> mInfo, bool IsCryptMonster, bool IsRescoureMonster,
	          int SetFightTimes, FightType fightType);
	/// One fight for a row of drop_def. The callback gets 1 when it is won.
	void Init(std::shared_ptr<MonsterInfo> mInfo, int DropID, FightType fightType, std::function<void(int)> CallBack);

	std::shared_ptr<MonsterInfo> GetMonster() const { return fight.Minfo; }
	const EventFight &GetFight() const { return fight; } ///< benchmarks ask it for its round
	void AttAudio(int unitID) const;
	/// The player runs away. That is reported of a boss.
	void RunawayEventMonitor();

	void Created() override;
	void Frame() override;
	void Hidden() override;

private:
	bool Begin(const FightRequest &request);
	Ref<HeroActionAnimation> GetHeroActionAnimation(int unit) const;
	const Sprite *Underground() const;
	void ShowWeapon();
	std::string PetLine() const;
	void SetEquipInfo();
	enum class Side { Above, Front, Behind, BehindAbove };
	void PlaceSkillPicture(int target, int effect, Side side, bool isMirrored);

	Encounter &Current() override { return fight; }
	void Repeat(int times) override;
	void Leave() override;
	int SpeedKind() override;

	Task Act(int unit, FightState action, int target) override;
	void ShowOpponent() override;
	void ShowState() override;
	void Float(int unit, const std::string &text) override;
	void ShowHurt(int unit) override;
	void ShowFallen(int unit) override;
	void ShowSkill(int target, int skillID) override;
	void ShowRevival(int unit, int skillID) override;

	EventFight fight{*this};
	int heroMaxHP = 0;
};
