/*
 * Shows one collection of fragments, with its places on a picture and the attributes gained beside
 * it, and lets the player fill free places. Init must come first, since it checks the collection's
 * row and stores the number that the other methods use. A tap on a free place opens a chooser,
 * whose answer goes through DebrisCollectModule::Insert, and after a success the grid, the totals
 * and the overview panel are drawn again.
 */
#include "game/modes/forever_equipment/collections/DebrisCollectChildPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "game/modes/forever_equipment/DebrisCollectSystem.h"
#include "game/modes/forever_equipment/collections/DebrisCollectPanel.h"
#include "game/modes/forever_equipment/collections/DebrisCollectPropListPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "tables/debris_collection_attribute_def.h"
#include "tables/debris_collection_overview_def.h"
#include "tables/role_attribute_def.h"

COMPONENT_NAME(DebrisCollectChildPanel)
SCREEN(DebrisCollectChildPanel, .taps = Screen::Guided)

static std::string NameOf(int attribute) {
	auto *row = CSV::role_attribute_def::Get(attribute);
	return row ? DescFormat::GetDesc(row->attribute_name()) : "";
}

std::vector<std::string> DebrisCollectChildPanel::Lines(int collection) {
	std::vector<std::string> lines;
	// The amounts come already summed, one line to an attribute. Collection 0 gives the totals
	// over all collections.
	for (auto [attribute, total] : DebrisCollectModule::Bonuses(collection))
		lines.push_back(NameOf(attribute) + Word(Words::Colon) + AsText(total));
	return lines;
}

void DebrisCollectChildPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Left/Help", [this] { OnClickHelp(); });
}

void DebrisCollectChildPanel::Init(int id) {
	constexpr int OfTheBird = 1;
	auto *row = CSV::debris_collection_overview_def::Get(id);
	// An unknown collection closes the panel before anything is stored, so InitGrid can rely on
	// the row.
	if (!row) return LoadPanel::ClosePanel(node);
	collection = id;
	SetText("Title", DescFormat::GetDesc(row->name()));
	SetText("Right/GetWayDesc", DescFormat::GetDesc(row->origin_desc()));
	Find<Image>("Left/BG")->sprite = LoadSprite::GetDebrisCollect("ChildBG_" + AsText(row->background_pic_id()));
	// Has to come before the grid, whose marks depend on what is in the bag.
	if (id == OfTheBird) DebrisCollectModule::ReissueProp();
	InitGrid();
	InitRight();
	DebrisCollectSystem &record = DebrisCollectModule::Of(id);
	// Once set, the flag stays. It is set only for a collection already marked as active, so
	// opening an unfinished one leaves it as it was.
	record.IsShowRedPoint |= record.IsActivate;
}

void DebrisCollectChildPanel::InitGrid() {
	// Taken without a test because Init has found this row before.
	auto &row = *CSV::debris_collection_overview_def::Get(collection);
	// Asked once for the whole collection: a single held fragment that is not placed yet marks
	// every free place.
	bool isNext = DebrisCollectModule::ModuleIsHaveProp(collection), isFull = true;
	// The places are cloned anew at each call, so the old ones have to go first or they would pile
	// up.
	Util::RemoveChildren(At("Left/Grid"));
	for (int i = 0; i < row.position_x().size(); i++) {
		NodeRef place = Util::CloneObj(At("Left/Place"), At("Left/Grid"));
		place->name = AsText(i);
		place->SetLocalPos({float(row.position_x()[i]), float(row.position_y()[i])});
		int *id = DebrisCollectModule::Of(collection).CollectProgressDic.Find(AsText(i));
		// A place can be taken by an id that the table does not know. It then shows no icon, but
		// still counts as filled and can't be tapped.
		auto *fragment = id ? CSV::debris_collection_attribute_def::Find(*id) : nullptr;
		place->At("Icon")->Show(fragment);
		if (fragment)
			place->Find<Image>("Icon")->sprite =
			    LoadSprite::GetMaterialSprite(fragment->auxiliary_type(), fragment->auxiliary_id(), -1);
		place->At("RedPoint")->Show(!id && isNext);
		// Only free places react to a tap, and each keeps its own number by value.
		if (!id) place->Find<Button>("")->click.Set([this, i] { OnClickChildIcon(i); });
		isFull &= id != nullptr;
	}
	At("Left/T1")->Show(!isFull); // it asks to fill one
}

void DebrisCollectChildPanel::InitRight() {
	auto lines = Lines(collection);
	SetText("Right/AttribDesc", Join(lines, "\n"));
	SetText("Right/Null", lines.empty() ? Word(Words::None) : "");
}

void DebrisCollectChildPanel::OnClickChildIcon(int place) {
	auto chooser = Open<DebrisCollectPropListPanel>();
	if (!chooser) return;
	// The answer may come when this panel is gone. Therefore the collection and the place are
	// copied, and the panel is reached through a reference that is tested before use. The fragment
	// is put in even if there is no panel left to redraw.
	chooser->Init(collection, [self = Ref(this), module = collection, place](int id) {
		auto *fragment = id > 0 ? CSV::debris_collection_attribute_def::Find(id) : nullptr;
		// An id of 0 or less means that nothing is placed. Insert checks the place and the
		// fragment again, and a refusal leaves everything as it is.
		if (!fragment || !DebrisCollectModule::Insert(module, place, *fragment)) return;
		TalkingDataMoudle::GameEventMonitorNullPara("将碎片嵌入槽位");
		if (self) self->InitGrid(), self->InitRight();
		if (DebrisCollectPanel::Me) DebrisCollectPanel::Me->Init();
	});
}

void DebrisCollectChildPanel::OnClickHelp() {
	constexpr int InPlace = 2620;
	std::vector<std::string> lines;
	// Lists fragment by fragment what the right side shows as sums: two fragments with 5 each for
	// one attribute make two lines here, but one total of 10 there. Ids without a row are left
	// out.
	for (auto [place, id] : DebrisCollectModule::Of(collection).CollectProgressDic) {
		auto *row = CSV::debris_collection_attribute_def::Find(id);
		std::vector<std::string> gains;
		for (int i = 0; row && i < row->grade_attribute_id().size(); i++)
			gains.push_back(NameOf(row->grade_attribute_id()[i]) + "+" + AsText(row->grade_attribute_num()[i]));
		if (row)
			lines.push_back(DescFormat::GetDesc(row->name()) + Word(Words::Colon) + Join(gains, Punctuation::Also()));
	}
	if (lines.empty()) lines.push_back(Word(Words::None));
	if (auto help = Open<SystemHelpHintPanel>()) help->Init(Word(InPlace), Join(lines, "\n"));
}
