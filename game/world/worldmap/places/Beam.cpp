/*
 * Draws a growing straight line by turning a flat picture, making it as long as the distance and
 * raising its fill to 1.
 */
#include "game/world/worldmap/places/Beam.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"

#include <algorithm>

void Beam::Aim(Node &beam, Vec2 from, Vec2 to) {
	constexpr float Thickness = 7;
	beam.angles.z = from == to ? 0 : Util::GetAngle(from, to);
	beam.SetSize({Distance(from, to), Thickness});
}

bool Beam::Grow(Node &beam, float more) {
	float &amount = beam.Find<Image>("")->fill.amount;
	amount = std::min(amount + more, 1.0f);
	return amount == 1;
}
