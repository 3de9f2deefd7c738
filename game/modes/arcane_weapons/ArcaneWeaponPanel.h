#pragma once

#include "game/modes/arcane_weapons/ArcaneWeapon.h"
#include "game/ui/dialogs/Dialog.h"

namespace Entry {

/// The screen of the arcane weapons: a page for the totems, the store, breaking down, combining and refining each. A
/// page is a component of its node, and shows itself anew when it is opened.
class ArcaneWeaponPanel : public Dialog<ArcaneWeaponPanel> {
public:
	enum class ModeEnum { Wear, Warehouse, Synthesis, BreakDown, Refining, InformationDisplay };

	void Created() override;
	void Frame() override;
	/// A short glow over everything; what it hides has happened already. Then it calls back.
	void AnimationPlay(std::function<void()> callBack);

private:
	void OnClickMode(ModeEnum next);
	void OnClickHelp();
	Task Glow(std::function<void()> callBack);

	ModeEnum mode = ModeEnum::InformationDisplay; ///< of the page that is shown
};

} // namespace Entry
