#pragma once

#include "game/modes/expedition/outing/TravelSlots.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

class PetGrid;
class PetSearch;

/// Before an outing or an expedition: who comes along, whether they have eaten, and the button that leads there.
class OutChoosePetPanel : public Dialog<OutChoosePetPanel>, public GuideTarget {
public:
	/// The map of the expedition; an outing leads to the world map.
	void Init(int MapID, ScenarioType type);
	/// Shows everything anew after a pet has eaten.
	void PetFeedCallBack();
	/// Everybody, as they are offered.
	Records<Pet> InOrder() const;
	int GetUpPetNum() const { return slots.GetUpPetNum(); }
	Vec3 GetGuidePosition(int GuideID) const override;

	void Created() override;

private:
	enum Order : int { None, ByLevel, ByAwakening, ByFood };

	bool IsExpedition() const { return scenarioType == ScenarioType::新副本; }
	void InitTopHint();
	void InitPetList();
	void InitPetCardSlot();
	void DressCell(NodeRef cell, const std::shared_ptr<Pet> &pet);
	void OnClickPetSlot(int place);
	void OnClickLockPetSlot(int place);
	void PetUp(const std::shared_ptr<Pet> &pet);
	void Feed(const std::shared_ptr<Pet> &pet);

	void ShowOrder();
	void OnClickOrder(int order);

	void OnClickGoBtn();
	void GoOut();
	void IntoOutMap();

	int MapID = 0;
	ScenarioType scenarioType = ScenarioType::外出场景;
	TravelSlots slots{ScenarioType::外出场景};
	int OrderID = ByLevel;
	Ref<PetGrid> grid;
	Ref<PetSearch> search;
};
