/*
 * Lets the player mark entries of a pool's group 2 and confirm the marks. The base class builds
 * the list, turns taps into indices in chosen, and readies the button once Wanted() of them are
 * marked; the two dialogs decide what a tap and a confirmation do. Those indices are positions in
 * the table's columns, so they mean something only together with their pool.
 */
#include "game/shop/salvage/RareChoice.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropModule.h"
#include "game/shop/salvage/SalvageDraw.h"
#include "game/shop/salvage/SalvageTrades.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/lucky_draw.h"

#include <algorithm>

COMPONENT_NAME(ExchangePetPanel)
COMPONENT_NAME(WishListPanel)

namespace {
enum { AboutBoost = 2400, ChooseFirst = 2433, AboutWishes = 3182, ChooseAPet = 3184, FourAtMost = 6315 };
}

void RareChoice::Created() {
	ClosesOn("Ret");
	OnClick("True", [this] { OnClickTrue(); });
}

void RareChoice::List(int pool) {
	auto *row = CSV::lucky_draw::Get(pool);
	// Emptied before the row is checked, so an unknown pool leaves no entries of the former one.
	Empty("List");
	if (!row) return;
	SetText("Group", DescFormat::GetDesc(row->group2_name()));
	for (int i = 0; i < row->group2_type().size(); i++) {
		NodeRef entry = AddEntry("List", i);
		PutIcon(entry, row->group2_type()[i], row->group2_id()[i], row->group2_num()[i]);
		Put(entry, "Name", PropModule::GetPropName(row->group2_type()[i], row->group2_id()[i]));
		Tap(entry, "", [this, i] { OnClickItem(i), ShowMarks(); });
	}
	ShowMarks();
}

void RareChoice::ShowMarks() {
	for (const NodeRef &entry : At("List/Viewport/Content")->Children())
		entry->At("Click")->Show(Util::ArrayContain(chosen, ToInt(entry->name)));
	ShowAsReady(At("True"), IsComplete());
}

void ExchangePetPanel::Created() {
	RareChoice::Created();
	List(SalvageDraw::PetPool);
}

void ExchangePetPanel::OnClickTrue() {
	if (!IsComplete()) return Toast(ChooseAPet);
	// The choice is taken out and cleared in one step, so another click finds nothing chosen and
	// trades nothing more.
	SalvageTrades::ExchangePet(std::exchange(chosen, {})[0]);
	ShowMarks();
}

void WishListPanel::Created() {
	RareChoice::Created();
	Init(SalvageDraw::PetPool);
}

void WishListPanel::Init(int poolID) {
	auto *row = CSV::lucky_draw::Get(pool = poolID);
	if (!row) return;
	bool isPets = pool == SalvageDraw::PetPool;
	// BoostedIndex falls back to 0, so another pool than the pets' opens with its first entry
	// marked if none was picked.
	chosen = isPets ? SalvageDraw::Record().WishList : std::vector{SalvageDraw(*row).BoostedIndex()};
	std::erase_if(chosen, [row](int index) { return index < 0 || index >= row->group2_type().size(); });
	SetText("Desc", Word(isPets ? AboutWishes : AboutBoost));
	List(pool);
}

void WishListPanel::OnClickItem(int index) {
	if (pool != SalvageDraw::PetPool) return RareChoice::OnClickItem(index);
	// A tap on a marked pet unmarks it: with 2 and 5 chosen, tapping 5 leaves 2, while tapping 7
	// gives 2, 5, 7. The limit matters only when adding.
	if (!std::erase(chosen, index)) {
		if (int(chosen.size()) >= SalvageDraw::Wishes) return Toast(FourAtMost);
		chosen.push_back(index);
	}
	SalvageDraw::Record().WishList = chosen;
}

int WishListPanel::Wanted() const { return pool == SalvageDraw::PetPool ? SalvageDraw::Wishes : 1; }

void WishListPanel::OnClickTrue() {
	if (!IsComplete()) return Toast(ChooseFirst);
	// The pets were already recorded at each tap, so only the boosted entry is left to store.
	if (pool != SalvageDraw::PetPool) SalvageDraw::Record().upPropDic[AsText(pool)] = chosen[0];
	LoadPanel::ClosePanel(node);
}
