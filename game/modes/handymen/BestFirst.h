#pragma once

#include <cstddef>
#include <utility>

/// Sorts what can be worn, the best first. Each place in turn is exchanged with everything better behind it, which also
/// settles the order of equal ones.
template<class List, class Value> void BestFirst(List &list, Value value) {
	for (size_t i = 0; i < list.size(); i++)
		for (size_t j = i + 1; j < list.size(); j++)
			if (value(list[i]) < value(list[j])) std::swap(list[i], list[j]);
}
