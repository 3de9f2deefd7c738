#pragma once

#include "engine/base/Jobs.h"
#include "engine/ui/Panel.h"

#include <array>
#include <functional>
#include <utility>

/// A disc of sectors, each as wide as its weight, with up to three pointers that turn clockwise. Angles are degrees to
/// the left from three o'clock. The first sector has its middle at the top. Layouts place it with <prizewheel>.
class PrizeWheel : public Panel {
public:
	struct Pointer {
		float angle = 90, speed = 0;
	};
	std::array<Pointer, 3> pointers;
	int hands = 3; ///< pointers in use
	FIELDS(hands)

	/// Gives each sector's place for its prize. One sector may be golden.
	std::vector<NodeRef> Build(const std::vector<int> &weights, int golden);
	/// -1 on a border.
	int SectorAt(float angle) const;

	void Push();
	/// Turns a pointer on by one frame.
	void Turn(int pointer, float seconds);
	/// The same for all, which slow down and stop in these sectors.
	void RunOut(const std::vector<int> &sectors, float seconds);
	bool IsStill() const;

	/// Tells what was won, if the player leaves before the pointers stand still.
	std::function<void()> untold;
	void Hidden() override;

private:
	std::vector<float> ends; ///< of the sectors, clockwise from `begin`
	std::vector<int> goals;  ///< the sectors in which the pointers will stop
	float begin = 90;
	std::vector<NodeRef> places;
};
