#pragma once

#include "engine/ui/Panel.h"
#include "game/fight/encounters/EventStage.h"

class Encounter;
class EventLog;
class HeroActionAnimation;

/// What the screens of fights and of work share: the log, the box of rewards, the line about the gear, the speed
/// button, and the buttons by which a run is left or repeated.
class EventScreen : public Panel, protected EventStage {
public:
	void Created() override;

protected:
	virtual Encounter &Current() = 0;
	/// Whether he has what a further run takes.
	virtual bool HasGear() { return true; }
	virtual void Repeat(int times) = 0;
	virtual void Leave() = 0;
	/// Whose speed counts: a row of speed_ratio_def.
	virtual int SpeedKind() = 0;

	/// Texts of the word table.
	struct Captions {
		int again, stop, busy, series;
	};
	void SetBtn(const Captions &captions, bool isLost);
	void SetSpeedBtn();
	/// Shows where the opponent was met: on the map that is open, or in a place of its own.
	void ShowPlace(const Sprite *ownPlace = nullptr);
	/// "Axe (37)", "Axe (None)"
	static std::string GearLine(int slot);
	static std::string InBrackets(const std::string &text);
	/// "Left: 3/5"
	std::string CountLine();
	Task Await(Ref<HeroActionAnimation> picture, FightState action, int target);

	Task Wait(float seconds) override;
	void Tell(const std::string &line) override;
	void ShowSpoils(const Spoils &spoils) override;
	void ShowSpared() override;

	Ref<EventLog> log;

private:
	bool CheckGear();
	void OnClickContinue();
	void OnClickAutomaticBattle();
	void OnClickEndActon();
	void OnClickRet();
	void OnClickSpeedBtn();
	void OnClickRewardIcon(NodeRef slot);
	Task FlashHint();
};
