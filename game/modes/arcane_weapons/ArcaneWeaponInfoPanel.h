#pragma once

#include "game/app/NotYet.h"
#include "game/app/Singleton.h"
#include "game/modes/arcane_weapons/ArcaneWeapon.h"
#include "game/modes/arcane_weapons/ArcaneWeaponPanel.h"

#include <functional>
#include <memory>

namespace Entry {

/// Tells about one arcane weapon.
class ArcaneWeaponInfoPanel : public Singleton_Simple<ArcaneWeaponInfoPanel> {
public:
	/// The callback gets the number of the button that was pressed, 0 for closing.
	void Init(std::shared_ptr<ArcaneWeapon> weapon, ArcaneWeaponPanel::ModeEnum mode,
	          std::function<void(int)> callback) {
		NotYet();
	}
};

} // namespace Entry
