#pragma once

#include "game/items/info/PropSubject.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

class CountDialog;
struct Cost;

/// Tells about anything that has an icon: an item, a pet, a monster. Opened from a bag it also sells, uses and stores;
/// whoever opens it says what these do. Each call of an Init shows something else in the open pop-up.
class PropInfoPanel : public Dialog<PropInfoPanel>, public GuideTarget {
public:
	/// Called with a count.
	using PropDealDelegate = std::function<void(int count)>;

	void Init(PropSubject next);
	void Init(const std::shared_ptr<Pet> &pet);
	void InitHomePet(const std::shared_ptr<Pet> &pet); ///< one that defends the home
	void InitForeverEquip(int type, int ID, int StarNum, int Num);
	/// An item that is offered where an attribute is low.
	void InitAttribProp(int type, int ID, int Num, PropDealDelegate UseCallBack);
	void InitMonster(const std::shared_ptr<MonsterInfo> &monster);

	Vec3 GetGuidePosition(int GuideID) const override;

	/// Opens it for an item that is only looked at.
	static void Show(int type, int ID, int Num);
	/// For what something takes: the count is that of what the player owns.
	static void ShowOwned(const Cost &item);

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void Show(PropSubject next);
	/// Shows an item that the present one contains. Closing then leads back.
	void OnClickPropItem(int pType, int pID, int pNum);
	void GoBack();

	void FollowCount();
	void SetBtn();
	void OnClickSell();
	void OnClickUse();
	void OnClickRet();
	void UseProp();
	void Use(int count);
	void InitSellUI();
	void InitLotSizeUseUI();
	void OnClickPutInWarehouse();
	void OnClickConfirmPutInWarehouse(int count);
	void OnClickHelpBtn();
	void OnClickLookAIBtn();
	void OnCloseHintUI();
	void OnCloseAIHintUI();

	PropSubject shown;
	int OldPropType = 0, OldPropID = 0, OldPropNum = 0; ///< the item to which closing leads back; 0 for none
	Ref<CountDialog> SellUI, LotSizeUseUI;
};
