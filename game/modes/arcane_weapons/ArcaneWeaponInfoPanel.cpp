/*
 * Shows one weapon with its icon, quality and effects, and hands the player's answer back to
 * whoever opened it. Show opens the panel and passes the weapon and callback to Init, which fills
 * in the texts once. Later only the lock is drawn anew, after a click has changed the weapon
 * itself. Both ways out lead through Close.
 */
#include "game/modes/arcane_weapons/ArcaneWeaponInfoPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"

namespace Entry {

COMPONENT_NAME(ArcaneWeaponInfoPanel)

void ArcaneWeaponInfoPanel::Created() {
	OnClick("Ret", [this] { Close(Closed); });
	OnClick("Center", [this] { Close(Main); });
	OnClick("Top/Lock", [this] {
		// The buttons are bound before Init has set a weapon, so a click may find none.
		if (!Weapon) return;
		Weapon->IsLock = !Weapon->IsLock;
		SetLockState();
	});
}

void ArcaneWeaponInfoPanel::Show(std::shared_ptr<ArcaneWeapon> weapon, ArcaneWeaponPanel::ModeEnum mode,
                                 std::function<void(int)> callback) {
	if (auto panel = Open<ArcaneWeaponInfoPanel>()) panel->Init(std::move(weapon), mode, std::move(callback));
}

void ArcaneWeaponInfoPanel::Init(std::shared_ptr<ArcaneWeapon> weapon, ArcaneWeaponPanel::ModeEnum mode,
                                 std::function<void(int)> callback) {
	enum { Choose = 3604, Quality = 3649, PutBack = 3685 };
	using enum ArcaneWeaponPanel::ModeEnum;
	// The weapon must not be null, as everything below reads from it.
	Weapon = std::move(weapon);
	weaponInfoCallback = std::move(callback);
	Find<Image>("Top/Icon")->sprite = Weapon->GetSprte();
	SetText("Top/Name", Weapon->Name());
	SetText("Top/Level", Word(Quality) + Word(Words::Colon) + ArcaneWeaponManager::GetQualityName(Weapon->Grade()));
	SetText("Main/Scroll View/Viewport/Content/Desc", Join(Weapon->EffectDescStatistics(), "\n"));
	bool isWorn = ArcaneWeaponWarehouse::Instance->EquipIsWear(*Weapon);
	// Only the word on the button depends on the mode. The answer is Main in each case, so the
	// caller has to know what it asked.
	SetText("Center/Text", Word(mode == Wear                            ? (isWorn ? Words::TakeOff : Words::PutOn)
	                            : mode == BreakDown                     ? PutBack
	                            : mode == Synthesis || mode == Refining ? Choose
	                                                                    : Words::Confirm));
	SetLockState();
}

void ArcaneWeaponInfoPanel::SetLockState() {
	Find<Image>("Top/Lock/Icon")->sprite = LoadSprite::GetCommen(Weapon->IsLock ? "BoxLock" : "BoxLock_2");
	SetText("Top/Lock/Text", Word(Weapon->IsLock ? Words::IsLocked : Words::IsNotLocked));
}

void ArcaneWeaponInfoPanel::Close(Answer answer) {
	LoadPanel::ClosePanel(node);
	// The callback is moved out before it runs, so a second Close finds nothing to call.
	if (auto callback = std::exchange(weaponInfoCallback, {})) callback(answer);
}

} // namespace Entry
