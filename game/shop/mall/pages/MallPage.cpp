/*
 * Keeps the tab and the chosen goods of a mall page, and fills its list so that the choice stays
 * valid and in view.
 */
#include "game/shop/mall/pages/MallPage.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/shop/Goods.h"

#include <algorithm>

void MallPage::Select(int tab, int subTab, int goods) {
	bool isOther = goods || this->tab != tab || this->subTab != subTab;
	if (isOther) chosen = goods;
	// Asks ListGoods to scroll; a plain Refresh leaves the list where it is.
	isNew = isOther || !chosen;
	this->tab = tab;
	this->subTab = subTab;
	Refresh();
}

void MallPage::ListGoods(int type, const std::vector<int> &ids) {
	// Goods no longer listed give way to the first, or to 0 in an empty list.
	if (!Util::ArrayContain(ids, chosen)) chosen = ids.empty() ? 0 : ids[0];
	Empty("List");
	for (int id : ids)
		AddGoods("List", *Goods::Find(type, id), [this, id] {
			Mark("List", chosen = id);
			ShowChosen();
		});
	Mark("List", chosen);
	ShowChosen();
	if (!std::exchange(isNew, false)) return;
	// The place runs from 0 to 1 and is turned round for scrolling: the second of five entries has
	// place 0.25 and height 0.75.
	float place = ids.size() < 2 ? 0 : float(std::ranges::find(ids, chosen) - ids.begin()) / float(ids.size() - 1);
	Run([](MallPage *page, float height) -> Task {
		co_await NextFrame(); // the list has its length then
		page->ScrollTo("List", height);
	}(this, 1 - place));
}

NodeRef MallPage::EntryOf(int id) const { return At("List/Viewport/Content")->Child(AsText(id)); }
