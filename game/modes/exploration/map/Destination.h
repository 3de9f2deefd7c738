#pragma once

#include "engine/scene/Node.h"
#include "game/modes/exploration/AStarFindPath.h"

#include <string_view>

namespace NewMap_2 {

/// A thing on the exploration map that the hero uses from the boxes around it: a widget, an event, a building. A tap
/// from further away sends him there, and it begins when he arrives.
class Destination : public Component {
public:
	/// What he is walking to. Whoever sends him elsewhere clears it.
	static Global<Ref<Destination>> TargetObj;

	Coordinates placeBox, roundBox; ///< what it covers, and the boxes around

	/// Covers so many columns and rows ("2*1", at least one), from its lower left box on, and takes them.
	void Place(Coordinate box, std::string_view size);
	/// The same for any boxes, on which something else may be put once this is gone. Some things are walked over.
	void Cover(Coordinates boxes, bool isInTheWay = true);
	/// A thing that is hidden has no size on the screen, takes no boxes and hears nothing, but goes on by itself.
	void Appear(bool isThere);
	bool IsThere() const { return isThere; }

	/// A tap on it.
	void OnClickItem();
	/// The view goes to the hero then, and what a second quick tap finds there is not meant.
	static bool WasJustTapped();

	void Created() override;
	void Removed() override;

protected:
	/// The hero stands beside it, and has nothing else to do. Some things are only walked to.
	virtual void Use() {}
	virtual bool IsNear(Coordinate box) const;
	/// It begins though nobody tapped it.
	virtual bool WaitsForHim() const { return false; }

private:
	void PlayerMoveListener(Coordinate box);
	void AddObstaclesNode();
	void RemoveObstaclesNode();

	bool isThere = true, isInTheWay = true, takesBoxes = false;
};

} // namespace NewMap_2
