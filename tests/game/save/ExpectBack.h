#pragma once

#include "engine/base/Json.h"

#include <gtest/gtest.h>

/// Whether all that is told comes back with the same text and in the same order. A record inside another one is told
/// by a single member, as it has its own entry.
inline void ExpectBack(const Json &told, const Json &back, const std::string &where) {
	if (told.IsObject()) {
		size_t next = 0;
		for (const auto &[key, value] : told.Members()) {
			while (next < back.Size() && back.Members()[next].first != key) next++;
			ASSERT_LT(next, back.Size()) << where << "." << key << " is missing or stands elsewhere";
			ExpectBack(value, back.Members()[next++].second, where + "." + key);
		}
	} else if (told.IsArray()) {
		ASSERT_EQ(told.Size(), back.Size()) << where;
		for (size_t i = 0; i < told.Size(); i++) ExpectBack(told[i], back[i], where + "." + std::to_string(i));
	} else
		EXPECT_EQ(told.Write(), back.Write()) << where;
}
