/*
 * Fills the description of the VIP card from one table row and the player's hero. The first four
 * parts take their texts from the row through ShowPart; the third also gets the hero's head in the
 * card's frame, and the fifth is a fixed note.
 */
#include "game/shop/offers/selling/Privileges.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tables/system_vip_function_def.h"

namespace {

enum { PleaseNote = 2973, InAllGames };
constexpr int Card = 1300;

/// The first text is the heading; each of the others has a line.
void ShowPart(NodeRef part, CSV::Texts texts) {
	std::string lines;
	// Starts at 1, as text 0 is the heading. Texts A, B, C give the title A and the lines B and C,
	// with no break before the first line.
	for (int i = 1; i < texts.size(); i++) lines += (i > 1 ? "\n" : "") + DescFormat::GetDesc(texts[i]);
	part->Show(!texts.empty());
	part->Find<Text>("Title")->text = texts.empty() ? "" : DescFormat::GetDesc(texts[0]);
	part->Find<Text>("Text")->text = lines;
}

} // namespace

void Privileges::Show(NodeRef place) {
	auto *card = CSV::system_vip_function_def::Get(Card);
	// Without the row the place stays as it was.
	if (!card) return;
	for (int part = 1; CSV::Texts texts : {card->desc1(), card->desc2(), card->desc3(), card->desc4()})
		ShowPart(place->At(AsText(part++)), texts);
	place->Find<Image>("3/Head")->sprite = LoadSprite::GetRoleHeadSquare(PlayerData::GetHero()->ID);
	place->Find<Image>("3/Head/Frame")->sprite = LoadSprite::GetMaterialSprite(PropType::HeadFrame, Frame, -1);
	place->Find<Text>("5")->text = Word(PleaseNote) + Word(Words::Colon) + Word(InAllGames);
}
