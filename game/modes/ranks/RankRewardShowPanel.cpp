#include "game/modes/ranks/RankRewardShowPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/ui/gestures/GuardedTap.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/rank_list_def.h"

#include <span>

COMPONENT_NAME(RankRewardShowPanel)

namespace {

enum Texts : int { Places = 389, Reward = 1078, Rewards = 1299 };
enum Rows : int { Arena = 10, FirstOfMuseum = 14, LastOfMuseum = 18, Tournament = 100000 };

/// The places of each band; the service decides by the same ones.
std::span<const char *const> BandsOf(int row) {
	static constexpr const char *Usual[] = {"1",         "2 ~ 5",     "6 ~ 10",    "11 ~ 20",  "21 ~ 40",
	                                        "41 ~ 70",   "71 ~ 100",  "101 ~ 5%",  "6% ~ 15%", "16% ~ 30%",
	                                        "31% ~ 50%", "51% ~ 70%", "71% ~ 100%"},
	                            *OfFights[] = {"1",         "2",         "3",         "4 ~ 10",    "11 ~ 20",
	                                           "21 ~ 40",   "41 ~ 70",   "71 ~ 100",  "101 ~ 15%", "16% ~ 30%",
	                                           "31% ~ 50%", "51% ~ 70%", "71% ~ 100%"},
	                            *OfMuseum[] = {"1",        "2",         "3",         "4 ~ 10",    "11 ~ 50",
	                                           "51 ~ 100", "101 ~ 500", "501 ~ 10%", "11% ~ 50%", "51% ~ 100%"};
	if (row == Arena || row == Tournament) return OfFights;
	if (row >= FirstOfMuseum && row <= LastOfMuseum) return OfMuseum;
	return Usual;
}

void ShowItems(Node &slots, const Records<PropInfo> &items) {
	for (int i = 0; i < slots.Count(); i++) {
		NodeRef slot = slots.Child(i);
		slot->Show(i < int(items.size()));
		if (i >= int(items.size())) continue;
		int type = items[i]->Type, id = items[i]->ID, count = items[i]->Num;
		slot->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(type, id);
		slot->Find<Text>("Num")->text = AsText(count);
		OnGuardedTap(*slot, "", [=] { PropInfoPanel::Show(type, id, count); });
	}
}

} // namespace

void RankRewardShowPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void RankRewardShowPanel::InitRewardList(int id) {
	SetText("Title", Word(Rewards));
	SetText("TopTitle/1", Word(Places));
	SetText("TopTitle/2", Word(Reward));
	NodeRef content = At("Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(content, "");
	auto *row = CSV::rank_list_def::Get(id);
	if (!row) return;
	auto bands = BandsOf(id);
	for (int band = 0; band < row->drop().size(); band++) {
		NodeRef line = PanelUtil::CloneObj(At("Item"), content);
		line->name = AsText(band);
		line->Find<Text>("1")->text = band < int(bands.size()) ? bands[band] : "";
		ShowItems(*line->At("Reward"), DropModule::AnalysisDrop_6(row->drop()[band], 1));
	}
}
