/*
 * Remembers the ids of orders in three lists: those under check, those the present game knows as
 * delivered, and those delivered in this run. AddOrder enters an id into both lists of deliveries,
 * and OrderIsUse looks in both. While IsGuarded holds, PurchaseDropModule delivers an order only
 * if it is under check and in neither of them.
 */
#include "game/shop/delivery/OrderRecords.h"

#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/SlotFile.h"
#include "game/ui/Toast.h"
#include "tables/game_para.h"

#include <algorithm>

namespace {

enum { InvalidOrder = 5000 };
constexpr int GuardPara = 116;

Global<std::vector<std::string>> ProcessingOrders, deliveredInThisRun;

bool Has(const std::vector<std::string> &orders, const std::string &order) { return std::ranges::count(orders, order); }

} // namespace

bool OrderRecords::IsGuarded() {
	// The guard is on only when the row exists and holds 1.
	auto *row = CSV::game_para::Find(GuardPara);
	return row && row->para() == 1;
}

void OrderRecords::Refuse() { Toast(InvalidOrder); }

bool OrderRecords::OrderIsUse(const std::string &order) {
	return Has(GameInfoData::Me->OrderRecords->Orders, order) || Has(*deliveredInThisRun, order);
}

bool OrderRecords::LocalOrderIsTrue(const std::string &order) { return Has(*ProcessingOrders, order); }

void OrderRecords::AddProcessingOrders(const std::string &order) { ProcessingOrders->push_back(order); }

void OrderRecords::ClearLocalOrder(const std::string &order) {
	// Takes out one entry; an unknown id changes nothing.
	if (auto found = std::ranges::find(*ProcessingOrders, order); found != ProcessingOrders->end())
		ProcessingOrders->erase(found);
}

void OrderRecords::AddOrder(const std::string &order) {
	// The lists are tested one by one, because after another game is entered an id may be in one
	// and not in the other.
	for (auto *orders : {&GameInfoData::Me->OrderRecords->Orders, &*deliveredInThisRun})
		if (!Has(*orders, order)) orders->push_back(order);
}

bool OrderRecords::IsInAnySave(const std::string &order) {
	SlotSave::End();
	const FileSaveData &device = *FileSaveData::Me;
	for (int slot = 0; slot < int(device.FileList.size()); slot++) {
		if (!device.IsUsed(slot)) continue;
		// Reads one field of the file without loading that game. Orders not yet written are not
		// found here; OrderIsUse knows those of the present game.
		Json saved = FileSaveData::CheckFileIsField(GameInfoData::File().In(device.FolderOf(slot)), "OrderRecords");
		for (const Json &delivered : saved["Orders"].Elements())
			if (delivered.Text() == order) return true;
	}
	return false;
}
