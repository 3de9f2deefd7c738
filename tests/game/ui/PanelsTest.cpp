/*
 * Holds the code of the panels against their layouts, then opens them all. PathsByClass reads the
 * sources as text and gathers the paths that each class looks up in itself; the first test makes
 * every layout and asks it for the paths kept under its name. The second opens the panel of every
 * layout in a running game and gathers what is reported meanwhile.
 */
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/ui/Layouts.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Hero.h"
#include "game/world/weather/WeatherMoudle.h"
#include "tests/Game.h"
#include "tests/SourceFolder.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <map>
#include <regex>

using testing::IsEmpty;

namespace {

/// By class, the paths for which it looks in its own layout: `Find<Text>("Title")`, `At("Ret")`, `OnClick("True", …)`.
/// Those of other nodes, such as `row->Find<Text>("Num")`, are not among them.
std::map<std::string, std::vector<std::string>> PathsByClass() {
	// Takes the class from the head of a method: "void QuitPanel::Init() {" gives QuitPanel.
	static const std::regex Member(R"re(^\w[^(=]*\b(\w+)::\w+\()re");
	// The closing quote must be followed by a comma or bracket, so a path that is pieced together,
	// as in At("Row" + n), is left out.
	static const std::regex Lookup(R"re((^|[^>.:\w])(Find<[\w:]+>|At|SetText|OnClick)\("([^"]*)"\s*[,)])re");
	std::map<std::string, std::vector<std::string>> paths;
	for (auto &file : std::filesystem::recursive_directory_iterator(SourceFolder() + "/game")) {
		if (file.path().extension() != ".cpp") continue;
		// Lookups ahead of the first method count for the class named like the file.
		std::string source = Files::Read(file.path()).value_or(""), owner = file.path().stem();
		if (source.find("COMPONENT_NAME") == std::string::npos) continue;
		for (const std::string &line : Split(source, "\n")) {
			// A line that starts with a tab lies inside a body, so a call such as Other::Make(
			// there does not change the owner.
			if (std::smatch member; !line.starts_with('\t') && std::regex_search(line, member, Member)) owner = member[1];
			if (line.find("(\"") == std::string::npos) continue;
			for (std::sregex_iterator at(line.begin(), line.end(), Lookup), end; at != end; ++at)
				paths[owner].push_back((*at)[3]);
		}
	}
	return paths;
}

TEST(Panels, FindEverythingInTheirLayouts) {
	Game game;
	std::vector<std::string> missing;
	auto paths = PathsByClass();
	// If the patterns no longer matched anything, nothing would be missing and the test would pass
	// without having checked a path.
	ASSERT_THAT(paths["QuitPanel"], testing::Contains("True/Text"));
	for (const std::string &layout : Layouts::All()) {
		// Keeps what follows the first slash. Without a slash, find gives npos, which becomes 0
		// when 1 is added, and the whole name is kept.
		std::string name = layout.substr(layout.find('/') + 1);
		NodeRef panel = Layouts::Make(layout);
		for (const std::string &path : paths[name])
			if (!path.empty() && !panel->Child(path)) missing.push_back(name + " has nothing at \"" + path + "\"");
		panel->Remove();
	}
	EXPECT_THAT(missing, IsEmpty());
}

TEST(Panels, OpenWithoutComplaint) {
	Game game;
	// The main screen shows a hero and his world.
	Hero::CreateHero(0, 1, "Ann");
	WeatherMoudle::InitSeason();
	WeatherMoudle::UpdateWeather();
	std::vector<std::string> complaints;
	std::string open;
	ListenToReports([&](Severity severity, std::string_view text) {
		// Some lead on to screens that are still to be made.
		if (severity != Severity::Info && !text.starts_with("there is no layout"))
			complaints.push_back(open + ": " + std::string(text));
	});
	for (const std::string &layout : Layouts::All()) {
		// The listener reads this variable when a report arrives, so it must be set before the
		// panel is added.
		open = layout.substr(layout.find('/') + 1);
		if (!LoadPanel::PanelIsActive(open)) LoadPanel::AddPanel(open);
		game.Pass(0.1);
		LoadPanel::ClosePanel(open);
		game.Pass(0.1);
	}
	EXPECT_THAT(complaints, IsEmpty());
}

} // namespace
