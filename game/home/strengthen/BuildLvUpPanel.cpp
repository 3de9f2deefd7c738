/*
 * Shows the home and the producing buildings, and leads from each to its own panel. Created fills
 * sites with those table rows for which the layout has a child named by the id; the bars and the
 * rising texts then work from that map alone. Whether a building stands is asked of
 * OutPutBuildModule, which also gives the progress that each frame copies into the bars.
 */
#include "game/home/strengthen/BuildLvUpPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/views/ActionDamageMove.h"
#include "game/home/strengthen/OutPutBuildModule.h"
#include "game/home/strengthen/OutputBuildPanel.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/home/strengthen/rooms/HomeNurturesPanel.h"
#include "game/ui/Toast.h"
#include "tables/home_strengthen_function_def.h"

COMPONENT_NAME(BuildLvUpPanel)

using Row = CSV::home_strengthen_function_def;

namespace {

enum { ImproveTheHome = 786, Estate = 814 };

/// Where the names of the buildings stand once they are built, from the first one on.
constexpr int FirstBuilding = 100;
constexpr Vec2 NamePlaces[] = {{0, -55.9f}, {-19.4f, -93.7f}, {128, -73}, {107.6f, -7},
                               {0, -104},   {94, -40.7f},     {0, -70.8f}};

} // namespace

void BuildLvUpPanel::Created() {
	SetText("Title", Word(Estate));
	SetText("Ret/Text", Word(Words::Leave));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("BaseBuild", [this] {
		Open<HomeNurturesPanel>();
		LoadPanel::ClosePanel(node);
	});
	InitBaseBuild();
	for (const Row &row : Row::ms_table)
		if (NodeRef site = node->Child(AsText(row.id()))) InitOutputBuild(row.id(), site);
	UpdateOutputBuild();
}

/// The picture is that of the grade to come.
void BuildLvUpPanel::InitBaseBuild() {
	int grade = StrengthenMoudle::GetBuildProtection();
	SetText("BaseBuild/Text", Word(ImproveTheHome));
	SetText("BaseBuild/Lv", Format(Word(Words::Grade), grade));
	// At the last grade there is none to come, so its own picture stays: grade 0 shows Home_1, and
	// grade HomeNurturesPanel::Cards shows itself.
	Find<Image>("BaseBuild")->sprite =
	    LoadSprite::GetHomeNurturesPanel(Format("Home_{0}", grade < HomeNurturesPanel::Cards ? grade + 1 : grade));
}

void BuildLvUpPanel::InitOutputBuild(int id, NodeRef site) {
	constexpr float BelowPicture = 15;
	sites[id] = site;
	bool stands = OutPutBuildModule::Find(id);
	auto picture = site->Find<Image>("Icon");
	// The suffix is 0 for unbuilt and 1 for built, as in 100_0 and 100_1. NativeSize has to follow
	// the new sprite, since the place of the name below is worked out from the picture's size.
	picture->sprite = LoadSprite::GetHomeNurturesPanel(Format("{0}_{1}", id, int(stands)));
	picture->NativeSize();
	site->Find<Button>("Icon")->click.Add([id] { OnClickBuildTrans(id); });
	NodeRef name = picture->node->At("Name"); // which takes taps for it
	name->Get<Text>()->text = DescFormat::GetDesc(Row::Find(id)->name());
	name->At("Slider")->Show(stands);
	// An unbuilt one has its name 15 below the lower edge: for a picture 100 high, at -65.
	// NamePlaces are relative to the site while the name hangs on the picture, hence the
	// subtraction. Ids below FirstBuilding turn huge as size_t and fail the bound, which leaves
	// the name where the layout has it.
	if (!stands)
		name->SetLocalPos({0, -picture->node->Size().y / 2 - BelowPicture});
	else if (size_t(id - FirstBuilding) < std::size(NamePlaces))
		name->SetLocalPos(NamePlaces[id - FirstBuilding] - picture->node->LocalPos());
}

void BuildLvUpPanel::UpdateOutputBuild() {
	for (auto &[id, site] : sites) {
		auto *build = OutPutBuildModule::Find(id);
		site->Find<Image>("Icon/Name/Slider/Image")->fill.amount = build ? OutPutBuildModule::Progress(*build) : 0;
	}
}

void BuildLvUpPanel::OnClickBuildTrans(int id) {
	if (!OutPutBuildModule::Find(id)) return Toast(DescFormat::GetDesc(Row::Find(id)->unlock_condition_desc()));
	if (auto building = Open<OutputBuildPanel>()) building->Init(id);
}

/// What a building has made rises as one: each at its own speed, they would run into each other.
void BuildLvUpPanel::AddDropHintText(const OrderedMap<int, std::vector<std::string>> &Dropinfo) {
	constexpr float Lowest = 60, Line = 20;
	for (auto &[id, texts] : Dropinfo) {
		NodeRef *site = sites.Find(id);
		// A building whose store was full comes with an empty list and shows nothing.
		if (!site || texts.empty()) continue;
		NodeRef hint = Util::CloneObj(At("DropHint"), *site);
		hint->Get<Text>()->text = Join(texts, "\n");
		// The middle is raised by half a line for each further text: one text sits at 60, three
		// sit at 80.
		hint->SetLocalPos({(*site)->At("Icon")->LocalPos().x, Lowest + Line * float(texts.size() - 1) / 2});
		hint->Add<ActionDamageMove>();
	}
}
