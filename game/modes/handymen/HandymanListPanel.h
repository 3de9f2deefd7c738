#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct Handyman;

/// The player's helpers, to look after them or to choose one. Of those who are to be chosen, only the free ones are
/// listed.
class HandymanListPanel : public Dialog<HandymanListPanel, ShopView> {
public:
	enum Mode {
		Workers = 1,
		Errand,      ///< to a scene
		LostLandBox, ///< on which the explorer has tapped last
		Research,    ///< for a project, by its place in the list
		Scientists
	};
	/// `place` is the scene or the project. For research, `chosen` gets the scientist's id.
	void Init(int IntoType, int place = 0, std::function<void(int)> chosen = {});
	/// Shows the chosen one anew, after his gear or his abilities have changed.
	void InitRight();

	void Created() override;

private:
	bool IsOfScience() const { return FunctionType >= Research; }
	bool IsListed(const Handyman &handyman) const;
	int WhyNobody() const;
	void InitLeft();
	void AddItem(int id);
	void Choose(int id);
	void ShowGear();
	void SetBtn();
	void OnClickSlot(int slot);
	void OnClickOneKeyEquip();
	void OnClickPlace();
	void OfferFirst();

	int FunctionType = Workers, PlaceSceneID = 0, ClickHandyID = 0;
	std::function<void(int)> onChosen;
};
