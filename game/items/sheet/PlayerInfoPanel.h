#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <memory>

class BagPage;
class HeroPage;
class LooksPage;
class PetsPage;
class RolesPage;
struct PropInfo;

/// The character sheet: the hero, his bag, his pets and looks, on pages that tabs choose. Each page is a component of
/// the same node; here are the tabs, what surrounds them, and what others ask of the pages.
class PlayerInfoPanel : public Dialog<PlayerInfoPanel>, public GuideTarget {
public:
	enum Tag { Information = 1, Attributes, Bag, Pets, RoleSkins, HeadFrames, Roles, Warehouse };

	/// Opens a page. The warehouse is a screen of its own, which takes the place of the sheet.
	void Init(int IntoTag);
	/// Shows the open page anew, after something has changed.
	void ResetInfo() { Init(NowTagID); }
	void ResetUI() { ResetInfo(); }
	/// 6 scrolls the bag to the equipment when it is next shown.
	void SetBagShowTag(int TagID);
	void SetForevementRedHint();
	void SetScienceRedHint();
	Vec3 GetGuidePosition(int GuideID) const override;

	/// The place in the bag of what is sold or used next.
	void SetClickBagPropIndex(int index);
	std::shared_ptr<PropInfo> GetClickProp() const;
	void SellPropNum(int Num);
	void UsePropNum(int Num);
	/// Figure and equipment anew.
	void InitEquip();

	void Created() override;
	/// No button of the sheet leads there: its own page of roles has taken that place.
	void OnClickChangeRoleBtn();

	void FirstFrame() override;
	void Frame() override;

private:
	void PlaceContent();
	void SetTags();
	void SetProperty();
	void OnClickTag(NodeRef tag);
	void OnClickRet();
	void OnClickForeverEquipBtn();
	void OnClickScienceCity();
	void OnClickDebrisCollect();
	void OnClickAecaneWeapon();
	void OnClickDailyBuff();
	Task WaitForForeverEquip();
	Task UpdateRedPoints();

	int NowTagID = 0;
	int updateCase = 0;
	float updateRedPointTimer = 0; ///< seconds
	bool updateRedPointFinish = true;
	Ref<HeroPage> heroPage;
	Ref<BagPage> bagPage;
	Ref<PetsPage> petsPage;
	Ref<LooksPage> looksPage;
	Ref<RolesPage> rolesPage;
};
