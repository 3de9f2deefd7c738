#pragma once

#include "engine/scene/Node.h"

class ScratchCard;

/// Wipes the fog of a map along the way of the unit on which it sits. The fog is "Fog/Image" of the map, and
/// "BuildItem" beside the unit marks other places that are uncovered.
class ScratchFog : public Component {
public:
	/// At a place on the map; the first also keeps the fog as it is then.
	void InceptionScratchFog(Vec3 localPosition);
	void InceptionScratchFog_NoSave(Vec3 localPosition);
	void SaveSratch();

	void Created() override;
	void Frame() override;

private:
	Ref<ScratchCard> scratchCard;
	Vec2 OldPoint; ///< where the unit was at the last wipe; (0, 0) before the first
};
