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

/// The game's source files by the names of their classes.
std::map<std::string, std::string> Sources() {
	std::map<std::string, std::string> files;
	for (auto &file : std::filesystem::recursive_directory_iterator(SourceFolder() + "/game"))
		if (file.path().extension() == ".cpp") files[file.path().stem()] = file.path();
	return files;
}

/// The paths for which a panel's class looks in its own layout: `Find<Text>("Title")`, `At("Ret")`, `OnClick("True",
/// …)`. Those of other nodes, such as `row->Find<Text>("Num")`, are not among them.
std::vector<std::string> PathsIn(const std::string &source) {
	static const std::regex Lookup(R"re((^|[^>.:\w])(Find<[\w:]+>|At|SetText|OnClick)\("([^"]*)"\s*[,)])re");
	std::vector<std::string> paths;
	for (std::sregex_iterator at(source.begin(), source.end(), Lookup), end; at != end; ++at) paths.push_back((*at)[3]);
	return paths;
}

TEST(Panels, FindEverythingInTheirLayouts) {
	Game game;
	std::vector<std::string> missing;
	auto sources = Sources();
	ASSERT_FALSE(sources.empty());
	for (const std::string &layout : Layouts::All()) {
		std::string name = layout.substr(layout.find('/') + 1);
		NodeRef panel = Layouts::Make(layout);
		for (const std::string &path : PathsIn(Files::Read(sources[name]).value_or("")))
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
		open = layout.substr(layout.find('/') + 1);
		if (!LoadPanel::PanelIsActive(open)) LoadPanel::AddPanel(open);
		game.Pass(0.1);
		LoadPanel::ClosePanel(open);
		game.Pass(0.1);
	}
	EXPECT_THAT(complaints, IsEmpty());
}

} // namespace
