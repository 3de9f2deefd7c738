/*
 * Draws cards by copying one template and filling in the copies. CardViews makes the copies for
 * the board, the slot and the row of moved-out cards. On the board and in the row each copy's
 * CardShow gets the card itself, and Frame reads its flags again and again, so the view follows
 * the game without being told. Only a changed face needs a call of UpdateShow.
 */
#include "game/modes/minigames/CardShow.h"

#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "tables/remove_card_def.h"

namespace ThreeConsumerGames {

COMPONENT_NAME(CardShow)

void CardShow::SetCard(Card card, bool isBesideSlot) {
	this->card = std::move(card);
	this->isBesideSlot = isBesideSlot;
	UpdateShow();
	// Sets visibility at once, so that the new view does not wait for its next frame.
	Frame();
}

void CardShow::UpdateShow() {
	if (!card) return;
	ShowFace(node, *card);
	// The question mark belongs to the board; beside the slot the card is shown without it.
	At("Box/State")->Show(card->StateID == ThreeConsumerCardState::问号牌 && !isBesideSlot);
}

void CardShow::Frame() {
	if (!card) return;
	At("Box")->Show(isBesideSlot ? !card->IsUse : card->LiesOnBoard());
	At("Box/Mask")->Show(!card->IsCanLook);
	// A covered card is both darkened and deaf to taps.
	Find<Button>("Box")->Enable(card->IsCanLook);
}

// Needs only the template's nodes, not a card set in CardShow. A slot's copies are filled this way
// alone, so their own Frame finds no card and returns.
void CardShow::ShowFace(NodeRef view, const ThreeConsumerCard &card) {
	if (auto *face = card.Face())
		view->Find<Image>("Box")->sprite = LoadSprite::GetThreeConsumerCardBG("CardBG_" + AsText(face->card_type()));
	auto attribute = view->Find<Image>("Box/Attrib");
	attribute->node->Show(card.ElimimateAttribID > 0);
	if (card.ElimimateAttribID > 0)
		attribute->sprite = LoadSprite::GetIslandsPlunder("Attrib_" + AsText(card.ElimimateAttribID));
	auto icon = view->Find<Image>("Box/Icon");
	icon->node->Show(card.CardID >= 1);
	if (card.CardID < 1) return;
	icon->sprite = LoadSprite::GetThreeConsumerCardFaces(card.CardID);
	icon->NativeSize();
}

// The places

NodeRef CardViews::Add(NodeRef parent, int index) const {
	NodeRef view = Util::CloneObj(cardItem, parent);
	view->name = AsText(index);
	return view;
}

void CardViews::AddShow(NodeRef view, const Card &card, bool isBesideSlot, const Tap &tap) const {
	view->Find<CardShow>("")->SetCard(card, isBesideSlot);
	if (tap) view->Find<Button>("Box")->click.Add([tap, card] { tap(card); });
}

/// The board has a child for each layer, the highest on top.
static NodeRef LayerOf(NodeRef board, int layer) {
	if (NodeRef found = board->Child(AsText(layer))) return found;
	NodeRef made = board->AddChild(AsText(layer));
	auto layers = board->Children();
	// Finds the first layer above the new one and takes its place, which pushes that one up. With
	// layers 0, 1 and 3, a new 2 goes where 3 was; a new 4 finds none above and stays last.
	auto above = std::ranges::find_if(layers, [&](auto &each) { return ToInt(each->name) > layer; });
	if (above != layers.end()) made->SetOrder((*above)->Order());
	return made;
}

void CardViews::InitCardPile(NodeRef board, const CardPiles &piles, const Tap &tap) const {
	// Only the cards go; the layer nodes stay, and LayerOf finds them again by name.
	for (NodeRef layer : board->Children()) Util::RemoveChildren(layer);
	for (auto &[layer, cards] : piles) {
		NodeRef parent = LayerOf(board, layer);
		for (int i = 0; auto &card : cards) {
			NodeRef view = Add(parent, i++);
			view->SetLocalPos({card->Position_X, card->Position_Y});
			AddShow(view, card, false, tap);
		}
	}
}

void CardViews::InitSlot(NodeRef slot, const Cards &cards) const {
	Util::RemoveChildren(slot);
	for (int i = 0; auto &card : cards) CardShow::ShowFace(Add(slot, i++), *card);
}

void CardViews::InitMoveOutCard(NodeRef row, const Cards &cards, const Tap &tap) const {
	constexpr int Columns = 3;
	constexpr float Step = 64, Over = 5, OpponentsFirst = 20;
	for (int i = 0; auto &card : cards) {
		float column = float(i % Columns), above = float(i / Columns) * Over;
		NodeRef view = row->Child(AsText(i));
		// A view that is there keeps its card and its tap; only its place and face are renewed
		// below.
		if (!view) {
			view = Add(row, i);
			AddShow(view, card, true, tap);
		}
		// Card 4 is in column 1 of the second round, so above is 5. It lies at (0, 5) with a tap,
		// and at (15, -64) without.
		view->SetLocalPos(tap ? Vec2{(column - 1) * Step, above} : Vec2{OpponentsFirst - above, -column * Step});
		view->Find<CardShow>("")->UpdateShow();
		i++;
	}
}

} // namespace ThreeConsumerGames
