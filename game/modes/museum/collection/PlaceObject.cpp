/*
 * Turns a row of one of the three museum tables into a PlaceObject, so that other code can treat
 * decorations, exhibits and companions alike. Find and Get pick the table by type and differ just
 * in the lookup they use there; both go through Read, which hands back an empty optional when
 * there is no row.
 */
#include "game/modes/museum/collection/PlaceObject.h"

#include "tables/decoration_def.h"
#include "tables/element_def.h"
#include "tables/element_pet_def.h"

namespace Museum {

template<class Row> static std::optional<PlaceObject> Read(PlaceType type, const Row *row) {
	if (!row) return {};
	PlaceObject thing{.type = type,
	                  .id = row->id(),
	                  .res_id = row->res_id(),
	                  .size_x = row->size_x(),
	                  .size_y = row->size_y(),
	                  .type_id = row->type_id(),
	                  .family = row->type_id(),
	                  .lv = row->lv(),
	                  .score = row->score(),
	                  .unclock_type = row->unclock_type(),
	                  .unclock_id = row->unclock_id(),
	                  .unclock_para1 = row->unclock_para1(),
	                  .unclock_para2 = row->unclock_para2()};
	// Where a table has no parent_id, the family stays the type_id; score2 and scale likewise keep
	// their defaults where a table has no such column.
	if constexpr (requires { row->parent_id(); }) thing.family = row->parent_id();
	if constexpr (requires { row->score2(); }) thing.score2 = row->score2();
	if constexpr (requires { row->scale(); }) thing.scale = row->scale();
	return thing;
}

std::optional<PlaceObject> PlaceObject::Find(PlaceType type, int id) {
	switch (type) {
	case PlaceType::Decoration: return Read(type, CSV::decoration_def::Find(id));
	case PlaceType::Element: return Read(type, CSV::element_def::Find(id));
	case PlaceType::ElementPet: return Read(type, CSV::element_pet_def::Find(id));
	}
	return {};
}

std::optional<PlaceObject> PlaceObject::Get(PlaceType type, int id) {
	switch (type) {
	case PlaceType::Decoration: return Read(type, CSV::decoration_def::Get(id));
	case PlaceType::Element: return Read(type, CSV::element_def::Get(id));
	case PlaceType::ElementPet: return Read(type, CSV::element_pet_def::Get(id));
	}
	return {};
}

}
