#pragma once

#include "engine/ui/Panel.h"
#include "game/items/sheet/BagGroups.h"

#include <optional>
#include <vector>

/// The bag on the character sheet. A tap on an item tells about it and offers what can be done with it; in batch mode
/// taps choose what is then sold or stored together.
class BagPage : public Panel {
public:
	void Created() override;
	void Frame() override;

	void InitRight_3();
	/// Leaves the page. Its many cells go.
	void Clear();
	/// Where the tutorial sends the player; empty when there is no equipment.
	NodeRef GuideCell() const { return EquipGuildTrans; }

	void SetClickBagPropIndex(int index);
	std::shared_ptr<PropInfo> GetClickProp() const { return clickProp; }
	/// These act on the item that was chosen last, if the bag still has it.
	void SellPropNum(int Num);
	void UsePropNum(int Num);
	void PutInWarehouse(int Num);

	int BagShowTag = 0;   ///< 6 scrolls to the equipment, once
	int ShowPropType = 0; ///< see BagGroups

private:
	/// How many there are of something in the bag.
	struct Stack {
		std::shared_ptr<PropInfo> prop;
		int num = 0;

		bool operator==(const Stack &) const = default;
	};
	static std::vector<Stack> Count(const Records<PropInfo> &props);

	NodeRef List() const;
	void AddGroup(const BagGroups::Group &group);
	Task SetBagScrollRect();

	void OnClickBagProp(const std::shared_ptr<PropInfo> &prop, const NodeRef &cell);
	void ShowInfo(const PropInfo &prop);
	bool HasClickProp(int Num) const;
	/// After some of the item have gone, whose number was `before`.
	void AfterTaking(int before, int taken);
	void Redraw();

	// Batch mode
	void Choose(const std::shared_ptr<PropInfo> &prop, const NodeRef &cell);
	void OnClickLotSize();
	void PutInWarehouse();
	void OnClickLotSizeSale();
	void InitLotSizeSaleUI();
	void OnClickLotSizeSaleTrueBtn();
	void OnClickLotSizeSaleFalseBtn();
	void EndBatch();
	void SetBatchButtons();
	bool AblePutInWarehouse() const;

	std::shared_ptr<PropInfo> clickProp; ///< the record itself: its place may change while the pop-up is open
	NodeRef EquipGuildTrans;
	std::optional<std::vector<Stack>> listed; ///< the whole bag, as the list shows it; empty on other pages
	bool IsOpenLotSzie = false;
	std::vector<std::shared_ptr<PropInfo>> LotSizePropList;
	std::vector<Stack> forSale; ///< what the player is asked about
};
