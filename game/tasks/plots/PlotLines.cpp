/*
 * Shows one row of a story at a time, for the panels that derive from it. They call FindRows for
 * the range, set NowPlotID and call InitPlot for each row, which hides all three parts and then
 * shows those the row fills.
 */
#include "game/tasks/plots/PlotLines.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "tables/plot_def.h"

static constexpr float LineHeight = 109; ///< how far the line's box reaches over its middle

void PlotLines::Frame() {
	// While that panel is open the story is moved out of sight and not closed, so it keeps its
	// row.
	node->SetLocalPos({LoadPanel::PanelIsActive("DeadPanel") ? 5000.f : 0, 0});
	for (const char *box : {"1", "2"}) At(box)->SetLocalPos({0, PlotY()}); // the window can change
}

static float HalfScreen() { return LoadPanel::GetCanvasTrans()->Size().y / 2; }
float PlotLines::PlotY() { return 120 - HalfScreen(); }

// The last match in table order becomes the end. Without a match both bounds stay as they were,
// and callers take a start of 0 for a missing story.
void PlotLines::FindRows(int plot_id) {
	for (auto &row : CSV::plot_def::ms_table) {
		if (row.plot_id() != plot_id) continue;
		if (StartPlotID == 0) StartPlotID = row.id();
		EndPlotID = row.id();
	}
}

void PlotLines::InitPlot() {
	OpenPlotState(0);
	const auto *row = CSV::plot_def::Get(NowPlotID);
	if (!row) return;
	if (!row->words().empty()) ShowLine(*row);
	// The picture comes second, because ShowLine switches the parts again and would hide it.
	if (row->res_id() != 0) ShowPicture(*row);
}

/// 1 somebody speaks, 2 a line without a speaker; 0 nothing.
void PlotLines::OpenPlotState(int StateID) {
	for (int part : {1, 2, 3}) {
		At(AsText(part))->Show(part == StateID);
		At(AsText(part))->SetLocalPos({0, part == 3 ? 0 : PlotY()});
	}
}

void PlotLines::ShowLine(const CSV::plot_def &row) {
	std::string line = DescFormat::GetDesc(row.words());
	if (row.icon_id() == 0) {
		OpenPlotState(2);
		SetText("2/Desc", line);
		return;
	}
	constexpr int Hero = 10000;
	std::string portrait = AsText(row.icon_id());
	// This icon stands for the player's hero, whose ID is appended: hero 3 gives "10000_3".
	if (row.icon_id() == Hero) portrait += "_" + AsText(PlayerData::GetHero()->ID);
	OpenPlotState(1);
	auto icon = Find<Image>("1/Icon");
	icon->sprite = LoadSprite::GetPlotIcon(portrait);
	icon->NativeSize();
	std::string name = DescFormat::GetDesc(row.icon_name());
	SetText("1/Name", name);
	// Both texts are written each time, so that nothing remains of the row before.
	SetText("1/Desc", name.empty() ? "" : line);
	SetText("1/Desc2", name.empty() ? line : "");
}

void PlotLines::ShowPicture(const CSV::plot_def &row) {
	At("3")->Show(true);
	auto icon = Find<Image>("3/Icon");
	icon->sprite = LoadSprite::GetPlotPic(row.res_id());
	icon->NativeSize();
	PlacePicture(icon->node, row);
}

float PlotLines::PictureY(const CSV::plot_def &row) {
	// With half a screen of 640 the line stands at -520 and its box ends at -411; the middle
	// between that and 640 is 114.5. Half the screen cancels out, so any height gives the same.
	return row.words().empty() ? 0 : (HalfScreen() + PlotY() + LineHeight) / 2;
}

void PlotLines::PlacePicture(NodeRef picture, const CSV::plot_def &row) { picture->SetLocalPos({0, PictureY(row)}); }
