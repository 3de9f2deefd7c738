/*
 * Me refers to the component created last, for use from elsewhere.
 */
#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"

/// Rewarded adverts.
class AdManager : public Component {
public:
	static inline Global<Ref<AdManager>> Me;
	void Created() override { Me = this; }
};
