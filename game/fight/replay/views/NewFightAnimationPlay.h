#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Node.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Panel.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/ui/tweens/Move.h"

/// Moves the picture of one unit in a replay as its record asks: it attacks, is hit or dodges, falls and rises again,
/// and lines of text rise from it.
class NewFightAnimationPlay : public Panel {
public:
	/// The UnitState of a record. It is Idle again when the move is over, also for a unit that has fallen.
	enum State { Idle, Attacks, IsHit, Dodges };
	static Global<float> AnimationSpeed;

	/// `hints` is where the lines rise, above all units. It holds their template "Text".
	void Init(std::shared_ptr<NewFightData> data, std::shared_ptr<FightUnit> unitInfo, NodeRef hints);
	void Frame() override;

private:
	enum class Hold { Unused, Held, Healed };

	void BeginMove();
	void Move();
	void WatchLife();
	void Fade();
	void TakeHints();
	void ShowLine(std::string text, float size = 0);
	Task ShowOneByOne(std::vector<std::string> lines);

	std::shared_ptr<NewFightData> fightData;
	std::shared_ptr<FightUnit> unit;
	NodeRef hintLayer;
	Ref<Group> look;
	Ref<Button> button;
	int move = Idle;
	float progress = 0; ///< of the move, from 0 to 1
	Hold EndangeredState = Hold::Unused;
	bool isDead = false, IsHide = false;
	int NowRoundNum = 0;
	size_t buffCount = 0;
	double lastLineTime = -1;
	float lineDepth = 0; ///< how far below its place the last line began
};
