#pragma once

#include "engine/base/Global.h"
#include "game/modes/exploration/throwing/AimLine.h"

#include <map>

namespace NewMap_2 {

/// With this the hero aims the weapon in his hand, or an arrow. The throw button moves it.
class ThrowingTrajectory : public AimLine {
public:
	static Global<Ref<ThrowingTrajectory>> Me;

	Vec2 direction; ///< of the throw; a unit vector
	/// How much of the reloading is still to come, from 1 to 0.
	float CD() const;

	void Created() override { Me = this; }

protected:
	bool IsReady() override;
	Vec2 Start() const override;
	std::vector<Vec2> Directions() const override;
	void Throw(Vec2 start, const std::vector<Vec2> &ends) override;

private:
	std::map<int, float> CDTimerDic; ///< seconds until an arrow can be shot again; they pass for the one in use
};

} // namespace NewMap_2
