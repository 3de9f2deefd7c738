#pragma once

#include "engine/ui/Panel.h"

/// Five cards in a row, named "-2" to "2", that go round through a list: by two arrows, or by dragging. A list of one
/// has a single card, which stays. Layouts place it with <carousel>.
class Carousel : public Panel {
public:
	/// Shows an entry of the list on a card.
	using Filler = std::function<void(NodeRef card, int index, bool isFront)>;

	void Init(int count, Filler fill);
	void Refill();
	int Front() const { return front; }
	bool IsMoving() const { return isMoving; }

	void Hidden() override;

private:
	void Turn(int step);
	Task Move(int step);
	void Follow(float offset);
	void Release();
	void Place(float moved);

	Filler fill;
	int count = 0, front = 0, reach = 0;
	float shift = 0;   ///< of the row to the right, in cards
	float dragged = 0; ///< by the finger
	bool isMoving = false;
};
