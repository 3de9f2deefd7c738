#pragma once

#include "game/modes/exploration/units/IAttacked.h"

#include <vector>

namespace NewMap_2 {

enum class TransmitType { None, Bait };

/// Something that lies on the map for a short time, such as a bait.
class TransmitObject : public Component {
public:
	float sustainTime = 3; ///< seconds
	FIELDS(sustainTime)

	void Frame() override;
};

/// A place that gives buffs to all who stand in its circle, and strikes them twice a second.
class TransmitObject_AOE : public TransmitObject {
public:
	OutMapUnitType releaseObjectType = OutMapUnitType::None; ///< whose kind it spares
	std::vector<int> addBuffIDList;
	float radius = 60;

	void Frame() override;
	void Removed() override;

private:
	struct Inside {
		Ref<IAttacked> unit;
		float sinceStrike;
	};
	void Leave(Inside &one);
	std::vector<Inside> AOEAttackedDataDic;
};

/// Copies the templates in "Map/Transmit", which are named by the number of their type.
class TransmitManager {
public:
	/// At a place on the map's picture.
	static Ref<TransmitObject> CreateTransmit(TransmitType transmitType, Vec2 position);
};

} // namespace NewMap_2
