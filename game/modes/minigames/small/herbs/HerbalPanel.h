#pragma once

#include "engine/ui/Panel.h"
#include "game/modes/minigames/small/herbs/Herb.h"

#include <optional>

namespace Herb {

/// A bowl in which a herb is ground.
class GrinderManager : public Panel {
public:
	/// One at a time.
	void PutInHerb(const Herb &herb);
	const std::optional<Herb> &TakeHerb() const { return herb; }
	void ClearHerb();

private:
	Task Grinding();
	Task RobbingAnimation();

	std::optional<Herb> herb;
};

/// A pot that follows the way of its herbs over the map of formulas.
class GallipotManager : public Panel {
public:
	void PutInHerb(const Herb &herb);
	void StartMove();
	void StopMove() { isMoving = false; }
	void Frame() override;

	/// The formula that it is nearest to; empty where there is none.
	NodeRef FindNearFormula() const;
	/// Whether it touches that one.
	bool ComparisonOverlap() const;

private:
	void InitMoveWay();

	std::vector<Herb> herbs;
	std::vector<Vec2> moveWay;
	size_t moveNodeIndex = 0; ///< the point that comes next
	bool isMoving = false;
};

/// Making medicine: herbs are dragged from the backpack into the bowl and the pan, and the pot looks for a formula.
/// What comes of it nobody has said yet. Opened by its name only.
class HerbalPanel : public Panel {
public:
	void Created() override;
	void Frame() override;

	std::vector<Herb> pan; ///< what lies in it

private:
	void AdjustmentUILayout();
	void InitBackpackContent();
	bool IsNear(Vec2 place, const char *target, float reach);
	/// Where the place is near enough to it.
	bool PutInPan(const Herb &herb, Vec2 place);
	void HerbPutIn(const Herb &herb, Vec2 place);

	void OnClickSpoon();
	Task Stir();
	Task Swing();
	void Blow();
	Task PourWater();
	static Vec2 WaterBelow(float angle);
	void EndWater();

	const char *backpack = nullptr; ///< the one for this screen's shape
	Vec2 placedFor;                 ///< the size of the canvas
	TaskRef isStirring;
};

} // namespace Herb
