/*
 * Shows the candidates for one advance, keeps which of them are ticked, and hands the chosen ones
 * to the callback that came with the offer. Open starts afresh for each offer; clicks and the
 * automatic choice both go through Tick, which holds the limit, and ShowTicks then redraws marks,
 * count and button. Valued ones are asked about before they are given up.
 */
#include "game/home/strengthen/rooms/FeedingBox.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"

COMPONENT_NAME(FeedingBox)

namespace {

enum { Chosen = 779, PutIn, ChooseForMe = 782, UseValuedPets = 1434 };

} // namespace

void FeedingBox::Created() {
	list = At("Scroll View/Viewport/Content");
	SetText("Title", Word(PutIn));
	SetText("True/Text", Word(Words::Confirm));
	SetText("Automatic/Text", Word(ChooseForMe));
	OnClick("True", &FeedingBox::OnClickChoose);
	OnClick("Automatic", &FeedingBox::OnClickAutomaticityChoose);
	OnClick("Ret", [this] { node->Show(false); });
}

void FeedingBox::Open(Offer next) {
	offer = std::move(next);
	ticked.clear();
	node->Show(true);
	bool isEmpty = offer.candidates.empty();
	SetText("Null", isEmpty ? Word(offer.none) : "");
	ShowAsReady(At("Automatic"), !isEmpty);
	Util::RemoveChildren(list);
	// The clones are added in the order of the candidates, because ShowTicks takes child i for
	// candidate i.
	for (int i = 0; i < int(offer.candidates.size()); i++) {
		NodeRef item = Util::CloneObj(At("Item"), list);
		item->name = AsText(offer.candidates[i].place);
		item->Find<Image>("Icon")->sprite = offer.picture;
		item->Find<Text>("Text")->text = AsText(offer.candidates[i].worth) + offer.unit;
		item->Get<Button>()->click.Add([this, i] {
			bool isTicked = Util::ArrayContain(ticked, i);
			if (!isTicked && int(ticked.size()) >= offer.needed) return Toast(Words::Enough);
			Tick(i, !isTicked);
			ShowTicks();
		});
	}
	ShowTicks();
}

void FeedingBox::Tick(int index, bool isTicked) {
	// Taking the index out first keeps it from standing twice, and makes room for it again when
	// the limit was reached.
	std::erase(ticked, index);
	if (isTicked && int(ticked.size()) < offer.needed) ticked.push_back(index);
}

void FeedingBox::ShowTicks() {
	for (int i = 0; i < list->Count(); i++) list->Child(i)->At("Choose")->Show(Util::ArrayContain(ticked, i));
	ShowAsReady(At("True"), !ticked.empty());
	SetText("Need", Format("{0}{1}/{2}", Word(Chosen), int(ticked.size()), offer.needed));
}

void FeedingBox::OnClickAutomaticityChoose() {
	if (!offer.keepsTicks) ticked.clear();
	// Earlier candidates win: with 3 needed, 5 offered and the last one ticked and kept, the
	// result is the first, the second and the last.
	for (int i = 0; i < int(offer.candidates.size()); i++) Tick(i, true);
	ShowTicks();
}

void FeedingBox::OnClickChoose() {
	std::vector<Fodder> chosen;
	std::string valued;
	for (int index : ticked) {
		chosen.push_back(offer.candidates[index]);
		if (!chosen.back().valued.empty()) valued += "\n" + chosen.back().valued;
	}
	// The question is answered later, when the box may be gone, so the callback tests its Ref and
	// has its own copy of the choice.
	auto feed = [self = Ref(this), chosen] {
		if (!self) return;
		self->node->Show(false);
		self->offer.feed(chosen);
	};
	if (valued.empty()) return feed();
	if (auto question = ::Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Word(UseValuedPets) + InRed(valued), feed);
}
