/*
 * Holds an attribute's value within the limits that its table row gives, or returns it unchanged.
 */
#include "game/units/Attributes.h"

#include "tables/role_attribute_def.h"

float Attributes::Bounded(int id, float value) {
	auto *bounds = CSV::role_attribute_def::Find(id);
	if (!bounds) return value;
	if (value > bounds->attribute_max()) return bounds->attribute_max();
	return value < bounds->attribute_min() ? bounds->attribute_min() : value;
}
