/*
 * Turns a shop type and an ID into a good by way of the functions in that type's ShopTypeRow,
 * which may be absent.
 */
#include "game/shop/Goods.h"

#include "engine/base/Texts.h"
#include "game/shop/ShopTypes.h"
#include "tables/drop_def.h"

std::optional<Goods> Goods::Find(int type, int id) {
	auto find = ShopTypeRow::Of(type).find;
	std::optional<Goods> goods = find ? find(id) : std::nullopt;
	if (goods) {
		// The readers in GoodsTables.cpp leave both at 0, and Picture needs the type.
		goods->type = type;
		goods->id = id;
	}
	return goods;
}

std::string Goods::ProductKey(int type, int id) { return Format("Keldmoor_{0}_{1}_Game", type, id); }

std::vector<Goods::Part> Goods::Contents() const {
	// An existing drop row wins over parts.
	auto *row = drop ? CSV::drop_def::Get(drop) : nullptr;
	if (!row) return parts;
	std::vector<Part> contents;
	for (int i = 0; i < row->item_type().size(); i++)
		contents.push_back({row->item_type()[i], row->item_id()[i], row->max_item_num()[i]});
	return contents;
}

const Sprite *Goods::Picture() const {
	auto picture = ShopTypeRow::Of(type).picture;
	return picture ? picture(*this) : nullptr;
}
