/*
 * Draws a ranking by cloning the template Item into the scroll's content, once for each row. The
 * first three places get a medal and a ground of their own, and the others show their place as a
 * number.
 */
#include "game/modes/ranks/RankRows.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/snapshots/PlayerCard.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

COMPONENT_NAME(RankRows)

void RankRows::Show(const std::vector<RankRow> &rows, const Drawn &drawn) {
	constexpr int NobodyYet = 1343, WithMedal = 3;
	NodeRef content = At("Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(content, "");
	Find<Scroll>("Scroll View")->SetPosition({0, 1}); // another list begins with its first
	SetText("Null", rows.empty() ? Word(NobodyYet) : "");
	for (const RankRow &row : rows) {
		NodeRef item = PanelUtil::CloneObj(At("Item"), content);
		item->name = AsText(row.place);
		bool hasMedal = row.place <= WithMedal;
		item->At("TopImage")->Show(hasMedal);
		if (hasMedal) {
			item->Find<Image>("TopImage")->sprite = LoadSprite::GetCommen(Format("Top{0}", row.place));
			// With the usual ground, place 2 gets the picture RankInfoBG_2.
			item->Get<Image>()->sprite = LoadSprite::GetCommen(Format("{0}{1}", ground, row.place));
		}
		item->Find<Text>("TopDesc")->text = hasMedal ? "" : AsText(row.place);
		item->Find<Text>("Name")->text = row.name;
		item->Find<Text>("Grades")->text = row.score;
		// The player's own row may have no entry, when Ranking::Now() has put it in from the
		// game's own score, so his picture is not looked up there.
		PlayerCard::ShowHead(item->At("Icon"), row.isOwn ? PlayerCard::OwnHead() : PlayerCard::HeadOf(row.entry));
		// Comes last, so that the callback finds the row filled and may change it. Calling an
		// empty std::function would throw.
		if (drawn) drawn(item, row);
	}
}
