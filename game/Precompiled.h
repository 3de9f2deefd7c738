// What nearly every file of the game reads, compiled once. Files still include what they use. Only headers that seldom
// change belong here: a change to one of them builds everything anew.
#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Scroll.h"
#include "game/config/CSVRecord.h"
#include "game/config/CSVTable.h"
#include "game/save/PlayerData.h"
#include "game/save/Records.h"
#include "game/save/Saved.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <numeric>
#include <optional>
#include <ranges>
#include <set>
#include <span>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

struct PropInfo;

/// Names the commonest templates, so that they are worked out here and not in every file. Nothing calls it.
inline void UseCommonTemplates(Node &node, Counts counts, OrderedMap<std::string, std::string> named,
                               Records<PropInfo> items, Records<Pet> pets, std::function<void()> call,
                               std::function<void(int)> counted, std::function<void(bool)> answered) {
	auto list = [](auto elements) {
		auto copy = elements;
		copy.push_back(elements[0]), copy.push_back({}), copy.erase(copy.begin()), copy.resize(1), copy.clear();
		copy = elements, copy = std::move(elements), copy = {elements[0]};
	};
	list(items), list(pets), list(std::vector<int>()), list(std::vector<float>()), list(std::vector<NodeRef>());
	list(std::vector<std::string>());
	auto function = [](auto given) { given = decltype(given)(given), given = nullptr; };
	function(call), function(counted), function(answered), call(), counted(0), answered(true);
	counts[0] = counts.Contains(0), named[named[""] + "" + named[""]] = Format("", 0, std::string());
	node.Find<Text>(""), node.Find<Image>(""), node.Find<Button>(""), node.Find<Scroll>(""), node.All<Text>();
}
