/*
 * Gathers what looks wrong on the open screens as lines of text. Misprinted and Blurred divide one
 * list between them by its wording, while Stale compares looks at the screens before and after two
 * signals. MoneyBefore has to be made before a tap and asked after it, since it needs the balances
 * and the numbers on the screen from before.
 */
#include "tests/soak/Notices.h"

#include "engine/Engine.h"
#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/save/PlayerData.h"
#include "game/ui/Uncovered.h"
#include "game/units/HeroInfo.h"
#include "game/world/clock/UpdateChains.h"
#include "tests/game/ui/Blemishes.h"
#include "tests/game/ui/Seen.h"

#include <algorithm>
#include <functional>

namespace {

/// What the fingers have typed somewhere.
constexpr const char *Typed = "小明";

/// What all open screens show, but for those that move all the time.
Seen SeeScreens() {
	static constexpr std::string_view Moving[] = {"MainPanel", "GameHintPanel", "StartUIPanel"};
	Seen all;
	for (const NodeRef &panel : Canvas::Node()->Children())
		if (panel->Visible() && !panel->Dying() && !std::ranges::count(Moving, panel->name))
			for (auto &[part, look] : See(*panel)) all[panel->name + part] = look;
	return all;
}

// A missing part gets a look of its own, so that appearing and vanishing count as changes too.
std::string LookOf(const Seen &seen, const std::string &part) {
	auto found = seen.find(part);
	return found == seen.end() ? "nothing" : found->second;
}

// Relies on the wording of the lines from Misprints: with other words there, they would move from
// Blurred to Misprinted.
bool IsBlurred(const std::string &line) {
	return line.find(" has letters of ") != std::string::npos || line.find(" is filled to ") != std::string::npos;
}

} // namespace

std::vector<std::string> Notices::Misprinted() {
	std::vector<std::string> found = Misprints(Canvas::Node());
	for (auto &text : Canvas::Node()->All<Text>())
		for (const char *wrong : {"NaN", "nan%", "%s", "%d", "[RGB]", "2147483", "null"})
			if (text->Active() && text->text.find(wrong) != std::string::npos)
				found.push_back(text->node->Path() + " says " + text->text);
	std::erase_if(found, [](const std::string &line) {
		auto has = [&](const char *part) { return line.find(part) != std::string::npos; };
		return IsBlurred(line) || has(Typed) || has("LanguageList");
	});
	return found;
}

std::vector<std::string> Notices::Blurred() {
	std::vector<std::string> found = Misprints(Canvas::Node());
	std::erase_if(found, std::not_fn(IsBlurred));
	return found;
}

std::vector<std::string> Notices::Stale() {
	constexpr int Settling = 3, Enough = 4; // frames, and parts of which one is told
	auto settled = [] {
		for (int i = 0; i < Settling; i++) Engine::Step(0);
		return SeeScreens();
	};
	std::vector<std::string> found;
	// Two looks before any signal: a part that differs between them changes by itself and is not
	// told.
	Seen first = settled(), before = settled();
	std::pair<const char *, Signal<> *> causes[] = {{"something above has closed", &*Uncovered::screens},
	                                                {"the date has changed", &*UpdateChains::dateChanged}};
	for (auto [cause, signal] : causes) {
		(*signal)();
		Seen after = settled(), parts = before;
		// insert keeps what is there, so parts has the names from both looks, also those that have
		// vanished.
		parts.insert(after.begin(), after.end());
		int told = 0;
		for (auto &[part, look] : parts) {
			std::string was = LookOf(before, part), is = LookOf(after, part);
			// The name before the first slash is the panel's. Once that is gone, its lost parts
			// are no news.
			bool isOpen = after.contains(part.substr(0, part.find('/')));
			if (is != was && LookOf(first, part) == was && isOpen && told++ < Enough)
				found.push_back(Format("{0} shows {1}, and after it was told that {2}, {3}", part, was, cause, is));
		}
		// The next signal is measured from here, or it would be blamed for the changes of this
		// one.
		first = before = after;
	}
	return found;
}

MoneyBefore::MoneyBefore() : gold(PlayerData::GetHero()->Gold), diamonds(BackpackModule::GetPropNum(Items::Diamond)) {
	for (auto &text : Canvas::Node()->All<Text>()) {
		if (!text->Active()) continue;
		int64_t number = 0;
		// The added space ends a number that closes the text. Commas are skipped, so "1,200 / 30"
		// gives 1200 and 30; the cap keeps long rows of digits within an int.
		for (char letter : text->text + " ")
			if (letter >= '0' && letter <= '9')
				number = std::min<int64_t>(number * 10 + (letter - '0'), 2'000'000'000);
			else if (letter != ',')
				numbers.insert(int(std::exchange(number, 0)));
	}
}

std::vector<std::string> MoneyBefore::Missing() const {
	std::vector<std::string> found;
	// A fall from 500 to 380 passes if 120 was on the screen before. A balance of exactly
	// GrantedDiamonds counts as set by the fingers.
	auto compare = [&](const char *what, int before, int now) {
		if (now < 0) found.push_back(Format("{0} below nothing: {1}", what, now));
		if (now < before && !numbers.contains(before - now) && now != GrantedDiamonds)
			found.push_back(Format("{0} {1} went without a price, of {2}", before - now, what, before));
	};
	compare("gold", gold, PlayerData::GetHero()->Gold);
	compare("diamonds", diamonds, BackpackModule::GetPropNum(Items::Diamond));
	return found;
}
