#pragma once

#include "game/save/Records.h"
#include "game/ui/dialogs/Dialog.h"

class PetGrid;
struct Pet;
enum class PetProjectionType : int;

/// From where the pet list is opened, which decides who is listed and what can be done.
enum class IntoBuddyCabinListPanelType : int {
	点击图标, ///< the whole house, with all buttons
	查看属性, ///< to look at them
	伙伴上阵, ///< to choose the one that follows the hero
	伙伴助阵, ///< to choose one for an assist slot
	背包跳转, ///< from the character sheet; without the warehouse
	野外副本, ///< to choose among those on an outing
	新副本,   ///< those on an exploration map
};

/// The player's pets, with the chosen one beside them. From here they are locked, fed, put on duty or stored, and taken
/// to the screens on which they grow.
class BuddyCabinListPanel : public Dialog<BuddyCabinListPanel> {
public:
	/// `index` is the assist slot that is to be filled.
	void Init(IntoBuddyCabinListPanelType type, int index);
	/// Chooses that pet when the list is next drawn.
	void SetSelectPet(std::shared_ptr<Pet> pet) { gotoPet = std::move(pet); }
	/// Null while none is chosen.
	std::shared_ptr<Pet> GetClickPet() const { return chosen; }

	/// Sorts and shows the list anew, and the chosen pet.
	void Redraw();
	/// Shows the chosen pet anew.
	void InitRight();

	void Created() override;

private:
	using Entry = IntoBuddyCabinListPanelType;

	bool IsOneOf(std::initializer_list<Entry> entries) const;
	PetProjectionType Fighting() const;
	bool IsListed(const Pet &pet) const;
	void InitLeft();
	/// For an empty list.
	std::string WhyNone() const;
	std::shared_ptr<Pet> First(const Records<Pet> &listed) const;
	void SetBtn();
	void SetDutyLabels();
	/// Binds a button that acts on the chosen pet.
	void OnClickForPet(std::string_view path, void (BuddyCabinListPanel::*handler)());

	void OnClickLock();
	void OnClickFramUpBtn();
	void OnClickFightBtn();
	void DutyHasChanged();
	void OnClickOneKeyRetreat();
	void OnClickWarehouse();
	void OnClickPutInWarehouseBtn();
	void PutInWarehouse();
	void OnClickBreakthrough();
	void OnClickFeedPet();
	void OnClickStrengthenBtn();
	void OnClickGoToAwaken();
	void OnClickAdvanceBtn();
	void OnClickStarBtn();
	void OnClickInfoBtn();
	void OnClose() { LoadPanel::ClosePanel(node); }

	Entry buddyCabinListPanelType = Entry::点击图标;
	int FigntIndex = 0;
	Ref<PetGrid> grid;
	std::shared_ptr<Pet> chosen, gotoPet;
};
