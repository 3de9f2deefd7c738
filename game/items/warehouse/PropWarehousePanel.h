#pragma once

#include "game/items/warehouse/WarehouseSystem.h"
#include "game/ui/dialogs/Dialog.h"

namespace Warehouse {

/// The equipment and items in the warehouse, a page at a time: to take back into the bag, or to sell.
class PropWarehousePanel : public Dialog<PropWarehousePanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	using Entry = std::shared_ptr<WarehouseSystem::WarehouseProp>;

	void InitList();
	void ShowEntry(const NodeRef &cell, const Entry &entry);
	void SetPage();
	void Turn(int pages);
	void OnClickItem(const Entry &entry);
	void OnClickPageUp() { Turn(-1); }
	void OnClickDown() { Turn(1); }
	void OnClickTakeOut();
	void OnClickSale();
	bool IsForSale() const;
	void OnClickClose() { LoadPanel::ClosePanel(node); }
	void AskCount(int title, int most, void (PropWarehousePanel::*act)(int count));
	void OnTakeOut(int count);
	void OnSale(int count);
	void Sell(const Entry &entry, int count);
	/// After something has gone, when there may be fewer pages.
	void Refresh();

	int pageCount = 0, currentPage = 1;
	Entry currentClickProp; ///< the chosen one
	size_t place = 0;       ///< its place on the page, which the next one takes when it has gone
};

} // namespace Warehouse
