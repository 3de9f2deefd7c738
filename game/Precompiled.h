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
#include "game/config/CSVRecord.h"
#include "game/config/CSVTable.h"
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

/// Names the library's commonest templates, so that they are worked out here and not in every file.
inline void UseCommonTemplates(std::vector<int> numbers, std::vector<float> reals, std::vector<std::string> texts,
                               std::vector<NodeRef> nodes, std::function<void()> call) {
	numbers.push_back(1), numbers = std::vector<int>{1}, numbers = std::vector(numbers), reals.push_back(1);
	texts.push_back(texts[0] + "" + texts[0]), texts = std::vector(texts), nodes.push_back(nodes[0]);
	std::function<void()> other = call;
	call = other, call();
}
