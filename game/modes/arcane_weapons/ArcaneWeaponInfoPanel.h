#pragma once

#include "game/modes/arcane_weapons/ArcaneWeaponPanel.h"

namespace Entry {

/// Tells about one arcane weapon, lets the player lock it, and says what he wants with it.
class ArcaneWeaponInfoPanel : public Dialog<ArcaneWeaponInfoPanel> {
public:
	enum Answer { Closed, Left, Main };
	/// The callback gets the button that was pressed.
	void Init(std::shared_ptr<ArcaneWeapon> weapon, ArcaneWeaponPanel::ModeEnum mode,
	          std::function<void(int)> callback);
	static void Show(std::shared_ptr<ArcaneWeapon> weapon, ArcaneWeaponPanel::ModeEnum mode,
	                 std::function<void(int)> callback = {});

	void Created() override;

private:
	void SetLockState();
	void Close(Answer answer);

	std::shared_ptr<ArcaneWeapon> Weapon;
	std::function<void(int)> weaponInfoCallback;
};

} // namespace Entry
