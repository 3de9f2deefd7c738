#pragma once

#include "engine/scene/Component.h"

#include <functional>

namespace AnimationEffect {

/// An icon that flies to its place while it grows to full size, rests there and fades away.
class IconMove : public Component {
public:
	void Init(Vec3 position, std::function<void()> callBack);

private:
	Task Fly(Vec3 target);
	std::function<void()> EndCallBack;
};

}
