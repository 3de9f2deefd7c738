#pragma once

#include "engine/base/Json.h"
#include "engine/scene/Node.h"
#include "game/app/RandomUtil.h"

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// Small operations that many features need.
class Util {
public:
	/// On these exploration maps equipment and items count without the bonuses of artifacts, home skills and bonds.
	static constexpr int noCommonEffectModuleAdditionMapList[] = {100001, 100002};

	/// The point of a circle at that angle in degrees, counted from the right against the clock.
	static Vec3 GetRoundPoint(Vec3 Center, float Radius, float Angle);
	static Vec3 GetBetweenPointByPercent(Vec3 start, Vec3 end, float percent);
	static Vec3 GetBetweenPointByDistance(Vec3 start, Vec3 end, float distance);
	/// The way from one point to another against the direction to the right: 0 to 180 upwards, 0 to -180 downwards.
	/// Straight to the left is -180.
	static float GetAngle(Vec3 startPos, Vec3 endPos);

	/// Calls a method of the program around the game; without one nothing happens but a line in the log.
	template<class... Texts> static void Communication(std::string_view methodName, const Texts &...messages) {
		CallHost(methodName, {std::string(messages)...});
	}

	/// The days survived as reports group them: "[10,20]".
	static std::string SurvivalDayInterval(int day);
	static int GetMonthDays(int year, int month);

	/// Removes all children. They leave their parent at once, so that it can be filled again.
	static void RemoveChildren(NodeRef parent);
	/// A shown copy of a list's template in its natural size.
	static NodeRef CloneObj(NodeRef obj, NodeRef Parent);

	/// "3_4" split at "_" is the point (3, 4).
	static Vec2 StringToVector(std::string_view str, std::string_view separator);
	/// A text of more characters is cut there and ends in "...".
	static std::string LimitCharacterLength(std::string_view Desc, int Length);

	/// What kind of device this is, for reports of faults.
	static const Json &GetSystemInfo();

	template<class List, class Item> static bool ArrayContain(const List &Array, const Item &item) {
		return std::find(std::begin(Array), std::end(Array), item) != std::end(Array);
	}

	/// Shuffles in 1 to 10 passes.
	template<class List> static void ListRandomSort(List &list, int randomCount);
	/// Sorts by the first key that tells two items apart: rising, or falling with type 1. A key is a function from an
	/// item to a number.
	template<class List, class... Keys> static void Sort(List &list, int type, Keys... keys);
	/// The same by exchanging each place's item with the best one behind it. This settles the order of equal items, on
	/// which fights rely.
	template<class List, class... Keys> static void Sort_2(List &list, int type, Keys... keys);

private:
	static void CallHost(std::string_view method, const std::vector<std::string> &messages);
	template<class Item, class... Keys> static bool Before(const Item &a, const Item &b, int type, Keys &...keys);
};

template<class List> void Util::ListRandomSort(List &list, int randomCount) {
	int count = int(list.size());
	for (int pass = std::clamp(randomCount, 1, 10); pass > 0; pass--) {
		for (int i = 0; i < count; i++) {
			int j = RandomUtil::Range(0, count);
			if (j != i) std::swap(list[i], list[j]);
		}
	}
}

template<class Item, class... Keys> bool Util::Before(const Item &a, const Item &b, int type, Keys &...keys) {
	int order = 0; // -1: a comes first, 1: b does
	auto compare = [&](auto &key) {
		auto left = key(a), right = key(b);
		order = left < right ? -1 : right < left ? 1 : 0;
		return order != 0;
	};
	(void)(compare(keys) || ...);
	return type == 1 ? order > 0 : order < 0;
}

template<class List, class... Keys> void Util::Sort(List &list, int type, Keys... keys) {
	// Each item goes behind the ones that are as good: quick enough for what a screen lists.
	auto before = [&](const auto &a, const auto &b) { return Before(a, b, type, keys...); };
	for (auto next = list.begin(); next != list.end(); ++next)
		std::rotate(std::upper_bound(list.begin(), next, *next, before), next, next + 1);
}

template<class List, class... Keys> void Util::Sort_2(List &list, int type, Keys... keys) {
	for (size_t i = 0; i < list.size(); i++) {
		size_t best = i;
		for (size_t j = i + 1; j < list.size(); j++)
			if (Before(list[j], list[best], type, keys...)) best = j;
		if (best != i) std::swap(list[i], list[best]);
	}
}
