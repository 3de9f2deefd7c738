/*
 * Shows the display boxes page by page, lets the player unlock and fill them, and leads him
 * through it once with a guide. Init redraws the page from the records and follows each change
 * made here. A click on a box stores its id in ClickBoxID, from which Box() finds the row that the
 * three dialogs and their buttons work on. The buttons leave the change itself to
 * ArtifactShowModule and go by its answer, whatever the dialog showed before.
 */
#include "game/modes/forever_equipment/artifacts/ArtifactShowPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/forever_equipment/ArtifactPanel.h"
#include "game/modes/forever_equipment/ArtifactShowModule.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"
#include "tables/artifact_def.h"
#include "tables/artifact_show_def.h"
#include "tables/role_attribute_def.h"

#include <algorithm>

COMPONENT_NAME(ArtifactShowPanel)
SCREEN(ArtifactShowPanel, .taps = Screen::Guided, .hidesHealth = true)

using Show = ArtifactShowModule;

namespace {

constexpr int BoxesAPage = 2, Attribute = 1;

std::string GetAttribNumDesc(int attribute, float number) {
	// An attribute without a row gets an empty name, and the number is still shown.
	auto *row = CSV::role_attribute_def::Get(attribute);
	std::string name = row ? DescFormat::GetDesc(row->attribute_name()) : "";
	return name + Replace(Word(Words::Colon) + " + ", "  ", " ") + AsText(number); // an English colon has a blank
}

/// What the box gives as it is, or what one more star would add.
std::string Bonuses(const CSV::artifact_show_def &box, bool isNextStar) {
	constexpr int Companions = 2, OnlyForThem = 12580;
	// For the next star the table's effect_para3 is shown as it stands, while the present bonus is
	// worked out by BonusOf. Effects other than attributes are left out of the text.
	std::vector<std::string> lines;
	for (int i = 0; i < box.effect_id().size(); i++)
		if (box.effect_id()[i] == Attribute)
			lines.push_back(GetAttribNumDesc(Truncate(box.effect_para1()[i]),
			                                 isNextStar ? box.effect_para3()[i] : Show::BonusOf(box, i)));
	if (box.receptor() == Companions) lines.push_back(Word(OnlyForThem));
	return Join(lines, "\n");
}

/// What all of them give together, for the hero and for his companions.
std::string GetAllAddDesc() {
	enum { ForYou = 12560, ForCompanions };
	// Gathers each attribute once, however many filled boxes raise it, as the sums below already
	// cover all boxes. Without this, two boxes with the same attribute would print its total
	// twice.
	std::vector<int> attributes;
	for (auto &[key, artifact] : PlayerData::Me->ArtifactShowDic) {
		auto *box = artifact ? CSV::artifact_show_def::Find(ToInt(key)) : nullptr;
		for (int i = 0; box && i < box->effect_id().size(); i++)
			if (int id = Truncate(box->effect_para1()[i]);
			    box->effect_id()[i] == Attribute && !Util::ArrayContain(attributes, id))
				attributes.push_back(id);
	}
	std::vector<std::string> lines;
	// Both receivers are asked about the same attributes. A total of 0 is dropped, and a receiver
	// with no totals left gets no line, so the text is empty when nothing is gained.
	for (auto [receiver, sum] : {std::pair{ForYou, &Show::GetHeroAddAttrib}, {ForCompanions, &Show::GetPetAddAttrib}}) {
		std::vector<std::string> totals;
		for (int id : attributes)
			if (float total = sum(id); total != 0) totals.push_back(GetAttribNumDesc(id, total));
		if (!totals.empty()) lines.push_back(Word(receiver) + DescFormat::GetDesc("## ") + Join(totals, "     "));
	}
	return Join(lines, "\n");
}

int Pages() {
	// Starting from 1 keeps one page even for an empty table, which the clamp in Turn needs for a
	// valid range.
	int last = 1;
	for (const CSV::artifact_show_def &box : CSV::artifact_show_def::ms_table) last = std::max(last, box.scene_id());
	return last;
}

/// Whether something can be done on one of these pages.
bool HasNews(int page, int end) {
	// The end page itself is not included.
	return std::ranges::any_of(CSV::artifact_show_def::ms_table, [=](const CSV::artifact_show_def &box) {
		return box.scene_id() >= page && box.scene_id() < end && Show::HasNews(box);
	});
}

} // namespace

void ArtifactShowPanel::Created() {
	OnClick("Ret", [this] { OnClose(); });
	OnClick("Left", [this] { Turn(-1); });
	OnClick("Right", [this] { Turn(1); });
	for (int slot = 1; slot <= BoxesAPage; slot++)
		OnClick("Info/" + AsText(slot) + "/Icon", [this, slot] { OnClickItem(slot); });
	// These marks of the guide are shown by GetGuidePosition and go away when they are tapped.
	for (int step : {300, 302, 306, 309, 310})
		OnClick("Guide/" + AsText(step), [this, step] { At("Guide/" + AsText(step))->Show(false); });
	// The dialogs are nodes within this panel. Each starts hidden, and its Ret button hides it
	// alone and leaves the panel open.
	for (const char *dialog : {"UnLockUI", "AddInfoUI", "ArtifactPlayUI"}) {
		At(dialog)->Show(false);
		At(dialog)->Find<Button>("Ret")->click.Set([this, dialog] { At(dialog)->Show(false); });
	}
	OnClick("UnLockUI/TrueBtn", [this] { OnClickUnLockTrueBtn(); });
	OnClick("ArtifactPlayUI/TrueBtn", [this] { OnClickArtifactPlayBtn(); });
	OnClick("AddInfoUI/TrueBtn", [this] { OnClickAddInfoUI(); });
	OnClick("ArtifactPlayUI/Icon", [this] {
		if (Box()) PropInfoPanel::Show(PropType::Artifact, Box()->artifact_id(), 1);
	});
	Init();
	BeginGuide();
}

static Vec3 GetArtifactPosition(int GuideID) {
	using namespace GuidePositions;
	// A step that only tells something points nowhere. While the panel is not open there is
	// nothing in it to point at, and Origin is given.
	if (IsTelling(GuideID)) return Nowhere;
	return LoadPanel::PanelIsActive("ArtifactShowPanel")
	           ? PointInto({{GuideID, GuideID, "ArtifactShowPanel"}}, GuideID, Origin)
	           : Origin;
}

// Finishing sets the flag that BeginGuide tests, whatever argument finish is called with, so the
// guide does not begin again. Resuming it opens this panel.
static const GuideRange::Of tutorial({
    .first = 300,
    .last = 310,
    .position = GetArtifactPosition,
    .finish = [](bool) { WorldRecords::Progress().IsLookArtifactShow = true; },
    .resume = [] { Open<ArtifactShowPanel>(); },
});

void ArtifactShowPanel::BeginGuide() {
	if (WorldRecords::Progress().IsLookArtifactShow) return;
	if (auto guide = GuidePanel::Begin(tutorial.Resumed())) guide->InitArtifactGuideID();
}

// Null when no row has the stored id, which is why the buttons' handlers test it first.
const CSV::artifact_show_def *ArtifactShowPanel::Box() const { return CSV::artifact_show_def::Find(ClickBoxID); }

// The page

void ArtifactShowPanel::Init() {
	std::string all = GetAllAddDesc();
	SetText("AllAddInfo", all.empty() ? Word(Words::None) : all);
	for (int slot = 1; slot <= BoxesAPage; slot++) {
		// Ids follow from the page: page 3 shows boxes 5 and 6. The table has to number its boxes
		// without gaps and give them matching scene ids, since Pages goes by scene_id and this
		// line by id.
		auto *box = CSV::artifact_show_def::Find(BoxesAPage * (TagID - 1) + slot);
		NodeRef place = At("Info/" + AsText(slot));
		place->Show(box);
		if (!box) continue;
		if (slot == 1) SetText("Title", DescFormat::GetDesc(box->scene_desc()));
		// This comes before ShowBox, which reads the state again and so draws the box as open
		// already.
		if (Show::OpensItself(*box)) Show::Open(*box);
		ShowBox(*box, place);
	}
	At("Left")->Show(TagID > 1);
	At("Right")->Show(TagID < Pages());
	// On page 3 of 5 the left mark stands for pages 1 and 2, the right one for 4 and 5.
	At("Left/RedPoint")->Show(HasNews(1, TagID));
	At("Right/RedPoint")->Show(HasNews(TagID + 1, Pages() + 1));
	// The text of an open dialog depends on the artifact's stars, so it is renewed with the page.
	if (At("AddInfoUI")->Shown()) InitAddInfoUI();
}

void ArtifactShowPanel::ShowBox(const CSV::artifact_show_def &box, NodeRef slot) {
	enum { Locked = 1621, EmptyCase };
	auto state = Show::StateOf(box.id());
	auto *artifact = CSV::artifact_def::Get(box.artifact_id());
	bool isFilled = state == Show::Filled;
	// The picture follows the state: the artifact itself, the empty case made for it, or a common
	// lock.
	slot->Find<Image>("Icon")->sprite = isFilled               ? LoadSprite::GetArtifactPic(box.artifact_id())
	                                    : state == Show::Empty ? LoadSprite::GetArtifactBoxPic(box.artifact_id())
	                                                           : LoadSprite::GetCommen("Lock");
	slot->At("Image")->Show(isFilled);
	slot->Find<Text>("AddInfo")->text = isFilled ? Bonuses(box, false) : "";
	slot->Find<Text>("Name")->text =
	    isFilled && artifact ? DescFormat::GetDesc(artifact->name()) : Word(state == Show::Locked ? Locked : EmptyCase);
	// The mark means that a tap would achieve something: a locked box whose condition is met, or
	// an empty one whose artifact is owned. A filled box has none here.
	slot->At("RedPoint")
	    ->Show(state == Show::Locked  ? Show::BoxIsUnLock(box)
	           : state == Show::Empty ? bool(ArtifactModule::Owned(box.artifact_id()))
	                                  : false);
}

void ArtifactShowPanel::Turn(int pages) {
	// Turning past either end stays on the last valid page.
	TagID = std::clamp(TagID + pages, 1, Pages());
	Init();
}

void ArtifactShowPanel::OnClickItem(int slot) {
	// The same sum as in Init, so slot 2 of page 3 is box 6. It has to be set before the dialogs
	// are filled, as they read it through Box().
	ClickBoxID = BoxesAPage * (TagID - 1) + slot;
	if (!Box()) return;
	switch (Show::StateOf(ClickBoxID)) {
	case Show::Filled: return InitAddInfoUI();
	case Show::Empty: return InitArtifactPlayUI();
	case Show::Locked: break;
	}
	// Only locked boxes get this far. Without a condition, that is with an empty list or a first
	// type of 0, there is nothing to unlock by, and a note says that it is not open yet.
	if (!Box()->unlocking_type().empty() && Box()->unlocking_type()[0] != 0) return InitUnLockUI();
	if (auto note = Open<ShowHintInfoPanel>()) note->Init(Word(Words::Note), Word(Words::NotOpenYet));
}

// Its dialogs

void ArtifactShowPanel::InitUnLockUI() {
	At("UnLockUI")->Show(true);
	SetText("UnLockUI/Desc", Show::GetConditionDesc(*Box()));
	ShowAsReady(At("UnLockUI/TrueBtn"), Show::BoxIsUnLock(*Box()));
}

void ArtifactShowPanel::OnClickUnLockTrueBtn() {
	enum { NotMet = 1632, IsOpen };
	// Open decides anew whether the condition is met. On a refusal the dialog stays up and only
	// the toast appears.
	if (!Box() || !Show::Open(*Box())) return Toast(NotMet);
	At("UnLockUI")->Show(false);
	Init();
	Toast(IsOpen);
}

void ArtifactShowPanel::InitArtifactPlayUI() {
	// Box() needs no test here, because OnClickItem is the only caller and has just made it.
	int id = Box()->artifact_id();
	auto *artifact = CSV::artifact_def::Get(id);
	if (!artifact) return;
	At("ArtifactPlayUI")->Show(true);
	Find<Image>("ArtifactPlayUI/Icon")->sprite = LoadSprite::GetArtifactIcon(id);
	SetText("ArtifactPlayUI/Icon/Name", DescFormat::GetDesc(artifact->name()));
	SetText("ArtifactPlayUI/Icon/Num", HaveAndNeed(bool(ArtifactModule::Owned(id)), 1));
	SetText("ArtifactPlayUI/InfoDesc", Bonuses(*Box(), false));
	ShowAsReady(At("ArtifactPlayUI/TrueBtn"), bool(ArtifactModule::Owned(id)));
}

void ArtifactShowPanel::OnClickArtifactPlayBtn() {
	enum { NotOwned = 1634, Placed };
	// Place has the last word, so a tap without the artifact ends in the toast and changes nothing
	// on the page. After a success Init draws the box as filled and renews the totals.
	if (!Box() || !Show::Place(*Box())) return Toast(NotOwned);
	Toast(Placed);
	At("ArtifactPlayUI")->Show(false);
	Init();
}

static bool IsComplete(const CSV::artifact_show_def &box) {
	auto *artifact = CSV::artifact_def::Get(box.artifact_id());
	// A missing row counts as complete, so that no upgrade is offered for it.
	return !artifact || ArtifactModule::GetArtifactStarByID(artifact->id()) >= artifact->strengthen_grade_max();
}

void ArtifactShowPanel::InitAddInfoUI() {
	enum { Upgrade = 1630, AllStars = 1638 };
	if (!Box()) return;
	// With all stars reached there is no next bonus to show, and the button turns from an upgrade
	// into a plain confirmation. OnClickAddInfoUI makes the same distinction.
	bool isComplete = IsComplete(*Box());
	At("AddInfoUI")->Show(true);
	At("AddInfoUI/T1")->Show(!isComplete); // it speaks of the next star
	SetText("AddInfoUI/InfoDesc", isComplete ? Word(AllStars) : Bonuses(*Box(), true));
	SetText("AddInfoUI/TrueBtn/Text", Word(isComplete ? Words::Confirm : Upgrade));
}

void ArtifactShowPanel::OnClickAddInfoUI() {
	if (!Box() || IsComplete(*Box())) return At("AddInfoUI")->Show(false);
	// The dialog stays open beneath the artifact's own panel.
	if (auto panel = Open<ArtifactPanel>()) panel->Init(Box()->artifact_id());
}

void ArtifactShowPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	// The home panel may not be there. If it is, its mark has to follow what was done in here.
	if (HomeFunctionPanel::Me) HomeFunctionPanel::Me->SetArtifactRedPoint();
}

// The tutorial

Vec3 ArtifactShowPanel::GetGuidePosition(int GuideID) const {
	// Skips ahead by storing a later step as the current one. For this call it gives the position
	// of no node at all.
	auto goOn = [](int step) {
		WorldRecords::Progress().GuideID = step;
		return PositionOf({});
	};
	// Steps 304 and 308 point at a dialog's Ret button. A successful tap has already hidden that
	// dialog, and then the guide moves on instead of pointing at something unseen.
	bool unlocks = node->Child("UnLockUI")->Shown(), places = node->Child("ArtifactPlayUI")->Shown();
	// Whoever is behind with the story can't open the second case yet, and the first may still lack its artifact.
	auto *first = CSV::artifact_show_def::Find(1), *second = CSV::artifact_show_def::Find(2);
	switch (GuideID) {
	// If the second box can't be unlocked, the steps about unlocking are passed over and the guide
	// goes on at 305 with the first box.
	case 301: return second && Show::BoxIsUnLock(*second) ? PositionOf(node->Child("Info/2/Icon")) : goOn(305);
	case 303: return PositionOf(node->Child("UnLockUI/TrueBtn"));
	case 304: return unlocks ? PositionOf(node->Child("UnLockUI/Ret")) : goOn(305);
	case 305:
		// Without the artifact nothing can be placed, so everything up to 310 is left out.
		return first && ArtifactModule::Owned(first->artifact_id()) ? PositionOf(node->Child("Info/1/Icon"))
		                                                            : goOn(310);
	case 307: return PositionOf(node->Child("ArtifactPlayUI/TrueBtn"));
	case 308: return places ? PositionOf(node->Child("ArtifactPlayUI/Ret")) : goOn(309);
	case 309:
		// This image is shown only for a filled box, so the step is skipped when nothing was
		// placed.
		if (!node->Child("Info/1/Image")->Shown()) return goOn(310);
		break;
	default: break;
	}
	// Steps that did not return above show their own mark, if the panel has one by that number.
	NodeRef mark = node->Child("Guide/" + AsText(GuideID));
	if (mark) mark->Show(true);
	return PositionOf(mark);
}
