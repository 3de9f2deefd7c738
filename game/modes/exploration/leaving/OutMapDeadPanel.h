#pragma once

#include "engine/base/Global.h"
#include "game/fight/death/RevivalScreen.h"

namespace NewMap_2 {

/// The hero has died on an exploration map, and may go on there: for a part of his health, for a potion or its price,
/// or for nothing with the right to it. On a kept map the free way also costs some things from his bag.
class OutMapDeadPanel : public RevivalScreen {
public:
	static Global<Ref<OutMapDeadPanel>> Me;

	/// Sends the player to the shop for potions, if he wants to.
	void InitDeadHintPanelTrans();

	void Created() override;
	void Frame() override;

private:
	void ShowVisit();
	void SetBtn();

	void OnClickNormalResurgence();
	void OnClickPropResurgence();
	static void OnClickNondestructiveResurgence();
	/// Puts him beside the nearest tent, or where he came in, and lets him go.
	static void Resurgence();
	static void Report(const char *way);
};

} // namespace NewMap_2
