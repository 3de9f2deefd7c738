/*
 * Fills a panel with two tabs. A tap on a tab stores its index and runs Init, which refreshes both
 * red points, shows the page with that index and fills just that one. The first page gets its
 * buttons from the collection table, each opening a DebrisCollectChildPanel, and a text of
 * everything the fragments add. The second is filled by TalismanPage, which reports through
 * `changed` so that the red points follow.
 */
#include "game/modes/forever_equipment/collections/DebrisCollectPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/TalismanModule.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "game/modes/forever_equipment/DebrisCollectSystem.h"
#include "game/modes/forever_equipment/collections/DebrisCollectChildPanel.h"
#include "game/modes/forever_equipment/talismans/TalismanPage.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/debris_collection_overview_def.h"

COMPONENT_NAME(DebrisCollectPanel)
SCREEN(DebrisCollectPanel, .taps = Screen::Guided)

static constexpr int Heraldry = 1, Talismans = 2;

void DebrisCollectPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	for (int tag : {Heraldry, Talismans}) OnClick("Tag/" + AsText(tag), [this, tag] { OnClickTag(tag); });
	Find<TalismanPage>("Content/2")->changed = [this] { InitTagRedPoint(); };
	// Goes the way of a tap, so the tabs, the red points and the first page shown are set in one
	// place.
	OnClickTag(currentTagIndex);
}

void DebrisCollectPanel::OnClickTag(int index) {
	currentTagIndex = index;
	for (int tag : {Heraldry, Talismans}) ShowAsTab(At("Tag/" + AsText(tag)), tag == index);
	Init();
}

void DebrisCollectPanel::Init() {
	InitTagRedPoint();
	for (int tag : {Heraldry, Talismans}) At("Content/" + AsText(tag))->Show(tag == currentTagIndex);
	if (currentTagIndex == Talismans) return Find<TalismanPage>("Content/2")->InitTalisman();
	InitCollectList();
	InitAttrib();
}

void DebrisCollectPanel::InitTagRedPoint() {
	At("Tag/1/RedPoint")->Show(DebrisCollectModule::ModuleIsHaveProp(0));
	At("Tag/2/RedPoint")->Show(TalismanModule::IsShowRedPoint());
}

void DebrisCollectPanel::InitCollectList() {
	for (const CSV::debris_collection_overview_def &row : CSV::debris_collection_overview_def::ms_table) {
		int id = row.id();
		DebrisCollectSystem &collection = DebrisCollectModule::Of(id);
		// The flag is only ever set here: once active, a collection stays so even when
		// ModuleIsActivate later says no.
		collection.IsActivate |= DebrisCollectModule::ModuleIsActivate(id);
		NodeRef button = At("Content/1/Genechain/" + AsText(id));
		button->Find<Text>("Text")->text = DescFormat::GetDesc(row.name());
		button->Find<Button>("")->click.Set([id] {
			if (auto page = Open<DebrisCollectChildPanel>()) page->Init(id);
		});
		// An inactive collection keeps the picture that its button already has.
		if (collection.IsActivate)
			button->Find<Image>("Icon")->sprite = LoadSprite::GetDebrisCollect("Icon_" + AsText(id));
		// An active collection shows its point while IsShowRedPoint is still false, and after that
		// whenever it has a fragment to offer. An inactive one shows none.
		button->At("RedPoint")
		    ->Show(collection.IsActivate && (!collection.IsShowRedPoint || DebrisCollectModule::ModuleIsHaveProp(id)));
	}
}

void DebrisCollectPanel::InitAttrib() {
	constexpr int ALine = 3;
	std::string text;
	int count = 0;
	// After every third line comes a line break, after the others seven spaces: of four lines, the
	// fourth starts a new row.
	for (auto &line : DebrisCollectChildPanel::Lines(0))
		text += line + (++count % ALine ? std::string(7, ' ') : std::string("\n"));
	SetText("Content/1/AttribDesc", text);
	SetText("Content/1/Null", text.empty() ? Word(Words::None) : "");
}
