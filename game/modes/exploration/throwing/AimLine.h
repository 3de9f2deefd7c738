#pragma once

#include "engine/scene/Node.h"

#include <vector>

namespace NewMap_2 {

/// A dotted line along which something will fly. It grows while somebody aims, and when he lets go, it is thrown. The
/// dots lie in "Map/Aim" of the map.
class AimLine : public Component {
public:
	bool IsCollimation = false; ///< somebody aims
	bool IsCancel = false;      ///< letting go now throws nothing

	void Frame() override;
	void Removed() override { ShowDots({}); }

protected:
	/// False while it takes time to reload: then nobody can aim.
	virtual bool IsReady() { return true; }
	virtual Vec2 Start() const = 0;
	/// Unit vectors, one for each thing that flies.
	virtual std::vector<Vec2> Directions() const = 0;
	virtual void Throw(Vec2 start, const std::vector<Vec2> &ends) = 0;

private:
	void ShowDots(const std::vector<Vec2> &ends);

	float EndDis = 0;    ///< how far it reaches
	bool IsSend = false; ///< there is something to throw
	std::vector<NodeRef> dots;
};

} // namespace NewMap_2
