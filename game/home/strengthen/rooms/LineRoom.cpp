/*
 * Runs a room in which the player picks a line from a tabbed list, feeds it and looks at the
 * rights on sale for it. ClickTipIndex holds the tab and ClickEquipID the line, where 0 means that
 * none is chosen yet. Redraw builds the list and then calls Choose, which marks the line and
 * redraws its details and fodder slot. Changing tabs and feeding both go through Redraw, since the
 * list and its numbers may have changed.
 */
#include "game/home/strengthen/rooms/LineRoom.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/home/strengthen/rooms/FeedingBox.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/shop/delivery/RightOffer.h"
#include "game/ui/Toast.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/system_mall_function_def.h"

#include <algorithm>

namespace {

enum { OfferPotential = 742, Owned = 783, NoPet = 15403, NoPiece, PetsStay = 17740 };
// Each is both the place in a line's rights and the name of its card under TraitRaiseUI.
enum Rights { HigherCaps, MoreDamage };

/// What is wrong where nothing can be put in.
int WhyNone(const Cost &asked) {
	if (asked.type != PropType::Pet) return NoPiece;
	// A pet with the asked ID exists, yet nothing can be put in: that gets a text of its own,
	// apart from having no such pet.
	bool hasAny = std::ranges::any_of(PetData::Everyone(), [&](const auto &pet) { return pet->ID == asked.id; });
	return hasAny ? PetsStay : NoPet;
}

} // namespace

void LineRoom::Created() {
	StrengthenRoom::Created();
	list = At("Left/Scroll View/Viewport/Content");
	for (const NodeRef &button : At("Left/Tips")->Children()) {
		int tab = ToInt(button->name);
		button->Find<Text>("Text")->text = Word(FirstTabText() + tab - 1);
		button->Get<Button>()->click.Add([this, tab] {
			ClickTipIndex = tab;
			// Clears the choice, so that AddLine takes the first line of the new tab.
			ClickEquipID = 0;
			Redraw();
		});
	}
	At("Right/TraitRaise")->Show(true);
	for (auto *path : {"Right/TraitRaise/Text", "TraitRaiseUI/Title"}) SetText(path, Word(OfferPotential));
	SetText("TraitRaiseUI/True/Text", Word(Words::Confirm));
	OnClick("Right/TraitRaise", &LineRoom::OnClickTraitRaiseBtn);
	for (auto *path : {"TraitRaiseUI/True", "TraitRaiseUI/Ret"})
		OnClick(path, [this] { At("TraitRaiseUI")->Show(false); });
	for (int right : {HigherCaps, MoreDamage})
		SetText(Format("TraitRaiseUI/{0}/GoShop/Text", right), Word(Words::ToTheShop));
	Redraw();
}

void LineRoom::Redraw() {
	InitLeft();
	Choose(ClickEquipID);
}

// The lines

void LineRoom::InitLeft() {
	for (const NodeRef &button : At("Left/Tips")->Children())
		button->Get<Image>()->sprite =
		    LoadSprite::GetCommen(ToInt(button->name) == ClickTipIndex ? "TagBG_2" : "TagBG_1");
	Util::RemoveChildren(list);
	for (const Line &line : Lines())
		if (line.tab == ClickTipIndex) AddLine(line);
}

void LineRoom::AddLine(const Line &line) {
	if (ClickEquipID == 0) ClickEquipID = line.id;
	NodeRef item = Util::CloneObj(At("Left/Item"), list);
	item->name = AsText(line.id);
	item->Find<Image>("Icon")->sprite = line.icon;
	item->Find<Text>("Name")->text = line.name;
	item->Find<Text>("Num")->text = Word(Owned) + AsText(line.owned);
	// The ID is copied because the line itself is gone once the list is built.
	item->Get<Button>()->click.Add([this, id = line.id] { Choose(id); });
}

void LineRoom::Choose(int id) {
	ClickEquipID = id;
	for (const NodeRef &item : list->Children())
		item->Get<Image>()->sprite = LoadSprite::GetCommen(item->name == AsText(id) ? "ExClick_2" : "ExClick_1");
	InitRight();

	auto line = Subject();
	auto fodder = line ? line->Fodder() : std::nullopt;
	auto slot = Find<CostLine>("Right/Material/Special");
	slot->node->Show(fodder.has_value());
	if (!fodder) return;
	// The number is fixed for this drawing; feeding leads back here through Redraw and brings a
	// new one.
	slot->Show(*fodder, [fed = line->Fed()] { return fed; });
	slot->node->At("Add")->Show(line->IsHungry());
	slot->OnTap([this] { OnClickAdviceMateralBtn(); });
}

void LineRoom::OnClickAdviceMateralBtn() {
	auto line = Subject();
	if (!line) return;
	if (!line->IsHungry()) return Toast(Words::Enough);
	// Being hungry implies that there is fodder, so this is not empty.
	Cost asked = *line->Fodder();
	bool arePets = asked.type == PropType::Pet;
	Find<FeedingBox>("ChooseMaterialUI")
	    ->Open({.candidates = Fodder::For(*line),
	            .needed = asked.count - line->Fed(),
	            .picture = LoadSprite::GetMaterialSprite(asked.type, asked.id, -1),
	            .unit = arePets ? "%" : "",
	            .keepsTicks = arePets,
	            .none = WhyNone(asked),
	            .feed = [this](const std::vector<Fodder> &chosen) {
		            // A Strengthening points into the game's records and is not to be kept, so the
		            // line is asked for again when the choice comes.
		            if (auto line = Subject()) Fodder::Feed(*line, chosen);
		            Redraw();
	            }});
}

// The rights

void LineRoom::OnClickTraitRaiseBtn() {
	for (Line &line : Lines()) {
		if (line.id != ClickEquipID) continue;
		// Makes sure that both places exist; a line with fewer rights is filled up with 0.
		line.rights.resize(MoreDamage + 1);
		for (int right : {HigherCaps, MoreDamage}) ShowRight(right, line.rights[right]);
		At("TraitRaiseUI")->Show(true);
	}
}

void LineRoom::ShowRight(int index, int goods) {
	NodeRef card = At(Format("TraitRaiseUI/{0}", index));
	auto *row = CSV::system_mall_function_def::Find(goods);
	card->Show(row);
	if (!row) return;
	card->Find<Text>("Name")->text =
	    DescFormat::GetDesc(row->name()) + Punctuation::Bracketed(RightOffer::PriceOf(goods));
	card->Find<Text>("Desc")->text =
	    DescFormat::GetDesc(row->desc()) + (index == MoreDamage ? "\n" + DamageRightBonuses() : "");
	card->At("GoShop")->Show(!RightOffer::IsBought(goods));
	// The card is used again for other lines, so its handler is set anew with the goods of this
	// one.
	card->Find<Button>("GoShop")->click.Set([this, goods] {
		At("TraitRaiseUI")->Show(false);
		RightOffer::OpenMall(goods);
	});
}

/// What the right would add to the line as it is now.
std::string LineRoom::DamageRightBonuses() const {
	// A fifth of the plain bonus, so that a share already bought does not swell it: a plain 50
	// gives 10. Entries stand three in a row, and the fourth begins a new line.
	constexpr int Share = 5, InARow = 3;
	auto line = Subject();
	std::string text;
	for (int i = 0; i < line->Attributes().size(); i++)
		text += (i == 0 ? "" : i % InARow == 0 ? "\n" : "   ") + BonusLine(*line, i, line->PlainBonus(i) / Share);
	return text;
}
