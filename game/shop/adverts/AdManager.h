#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"
#include "game/app/NotYet.h"
#include "game/ui/LoadPanel.h"

#include <functional>

/// Rewarded adverts.
class AdManager : public Component {
public:
	static inline Global<Ref<AdManager>> Me;
	void Created() override { Me = this; }

	/// Shows one; the action runs when it was watched to its end.
	static void ShowAD(std::function<void()> watched) { LoadPanel::TellNotOpen(); }
	static void InitAD() { NotYet(); }
	static bool AdIsReady() { return NotYet(false); }
	static void LoadAD() { NotYet(); }
};
