#pragma once

#include "engine/scene/Component.h"
#include "game/modes/museum/collection/PlaceObject.h"

namespace Museum {

/// The picture of one thing on the museum's map. It stands on its lowest row of cells, in their middle.
class PlacedView : public Component {
public:
	static constexpr double DoubleClick = 0.3; ///< seconds within which a second tap moves it

	std::shared_ptr<PlacedInfo> info; ///< none for what waits to be confirmed

	void Show(const PlaceObject &thing, Coordinate cell);
	void MoveTo(const PlaceObject &thing, Coordinate cell);
	void SetColor(Color color);

	void Click(const PointerEvent &) override;

private:
	Color color;
	double lastClickTime = -1; ///< real seconds; of a tap that may become a double one
};

}
