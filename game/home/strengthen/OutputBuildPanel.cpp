/*
 * Shows one producing building and lets the player empty its store. Created sets the fixed texts
 * and buttons, Init ties the panel to a building and fills what stays the same while it is open,
 * and Frame redraws what changes: progress, stored amounts and whether there is anything to claim.
 * The panel keeps only the building's ID and looks the record up again for each use, so Frame
 * draws nothing until Init has found a building.
 */
#include "game/home/strengthen/OutputBuildPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/strengthen/GameStrengthenInfo.h"
#include "game/home/strengthen/OutPutBuildModule.h"
#include "game/items/PropModule.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/home_strengthen_function_def.h"

COMPONENT_NAME(OutputBuildPanel)

namespace {

enum { Every = 790, Level, Produces, Stored = 794, Most, NothingStored = 822, Progress = 1005 };
// The nodes Material/0 to Material/2; with two products the third is hidden.
constexpr int Slots = 3;

} // namespace

void OutputBuildPanel::Created() {
	SetText("False/Text", Word(Words::Cancel));
	SetText("Get/Text", Word(Words::Claim));
	SetText("Progress/Text", Word(Progress));
	SetText("Stored", Word(Stored));
	SetText("Most", Word(Most));
	OnClick("Get", &OutputBuildPanel::OnClickGet);
	for (auto *button : {"False", "Ret"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}

void OutputBuildPanel::Init(int OutputBuildID) {
	auto *row = CSV::home_strengthen_function_def::Get(OutputBuildID);
	if (!row) return LoadPanel::ClosePanel(node);
	buildID = OutputBuildID;
	// The row was found above, so making the building gives a record here. Only a new one has its
	// time set to "0"; one that exists keeps its own.
	if (!OutPutBuildModule::Find(buildID)) OutPutBuildModule::CreateOutputBuild(buildID)->LastGetTime = "0";
	const OutputBuildInfo &build = *OutPutBuildModule::Find(buildID);
	SetText("Title", DescFormat::GetDesc(row->name()));
	SetText("Desc", DescFormat::GetDesc(row->desc()));
	SetText("Speed", Format(Word(Every), OutPutBuildModule::Interval(build)));
	SetText("Lv", Word(Level) + AsText(build.Lv));
	SetText("Produce", Word(Produces) + DescFormat::GetDesc(row->produce_desc()));
	Find<Image>("Image")->sprite = LoadSprite::GetHomeNurturesPanel(Format("{0}_1", buildID));
	Frame();
}

void OutputBuildPanel::Frame() {
	const OutputBuildInfo *build = OutPutBuildModule::Find(buildID);
	if (!build) return;
	Find<Image>("Progress/Image")->fill.amount = OutPutBuildModule::Progress(*build);
	ShowAsReady(At("Get"), !build->PropList.empty());
	auto products = OutPutBuildModule::Products(*build);
	for (int i = 0; i < Slots; i++) {
		NodeRef slot = At(Format("Material/{0}", i));
		slot->Show(i < int(products.size()));
		if (!slot->Shown()) continue;
		auto product = products[i];
		// The store is keyed by the product's ID as text, without its type. A product that is not
		// stored yet has no entry and shows 0.
		auto *stored = build->PropList.Find(AsText(product.id));
		slot->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(product.type, product.id, -1);
		slot->Find<Text>("Name")->text = PropModule::GetPropName(product.type, product.id);
		slot->Find<Text>("Num")->text = AsText(stored ? (*stored)->Num : 0);
		slot->Find<Text>("Max")->text = AsText(product.most);
	}
}

void OutputBuildPanel::OnClickGet() {
	if (auto *build = OutPutBuildModule::Find(buildID))
		Toast(OutPutBuildModule::Collect(*build) ? Words::AllPacked : NothingStored);
}
