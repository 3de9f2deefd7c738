#include "game/modes/festivals/assassin/AssassinMall.h"

#include "game/modes/festivals/IslandAssassin.h"
#include "tables/holiday_mall.h"

COMPONENT_NAME(AssassinMall)

void AssassinMall::Init(IslandAssassin::HolidyMall &mall) {
	mall.IsCheckMall = true;
	Empty("List");
	for (int id : mall.InitShopItems()) {
		auto &row = *CSV::holiday_mall::Get(id);
		ShowGood(AddEntry("List", id), row, mall.ItemInventory(id), [id] {
			auto *row = CSV::holiday_mall::Get(id);
			auto *mall = IslandAssassin::IslandAssassin::Instance->MallOf(row->shop_id());
			if (mall) Buy(*row, mall->ItemInventory(id));
		});
	}
}
