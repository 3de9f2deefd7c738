#include "game/world/places/doors/JigsawPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/readers/Reading.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowImageHintPanel.h"
#include "game/ui/gestures/UIDragByMocha.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Chapter2SystemModule.h"
#include "game/world/places/Places.h"
#include "game/world/places/doors/JigsawRiddle.h"
#include "tables/map_chips.h"

#include <algorithm>

COMPONENT_NAME(JigsawPanel)
static const Screen::Of<JigsawPanel> screen({.world = Screen::SlowAsMenu});

namespace {

constexpr auto List = "Scroll View/Viewport/Content";
constexpr float ScrollStep = 1.f / 17;
enum : int {
	NotRightYet = 869,
	SoThatIsIt = 870,
	HelpDrag = 1039,
	HelpTakeBack = 1040,
	HelpGlue = 1041,
	NoGlue = 1055
};

const JigsawInfo &Jigsaw() { return WorldRecords::Progress().jigsawInfo; }

} // namespace

void JigsawPanel::Created() {
	ClosesOn({"Ret"});
	OnTap("GluingBtn", [this] { OnClickGluingBtn(); });
	OnTap("Left", [this] { ScrollBy(-1); });
	OnTap("Right", [this] { ScrollBy(1); });
	OnTap("HintBtn", [this] { At("HintUI")->Show(true); });
	OnTap("HintUI/True", [this] { At("HintUI")->Show(false); });
	SetText("HintUI/Desc", Reading::Lines({HelpDrag, HelpTakeBack, HelpGlue}));
	if (auto *row = CSV::map_chips::Get(1)) SetDesc("Title", row->title());

	Cost glue = JigsawRiddle::Glue();
	std::string line = PropModule::GetPropName(glue.type, glue.id) + Format(":{0}/{1}", glue.Owned(), glue.count);
	SetText("Glue", glue.IsMet() ? line : InRed(line));

	Chapter2SystemModule::InitJigsawInfo();
	for (int slot = 0; slot < int(Jigsaw().JigsawSchedule.size()); slot++) {
		NodeRef place = PanelUtil::CloneObj(At("Slot"), At("Board"));
		place->name = AsText(slot);
		place->SetLocalPos(JigsawRiddle::SlotCentre(slot));
	}
	for (size_t index = 0; index < Jigsaw().DebrisList.size(); index++)
		PanelUtil::CloneObj(At("Item"), At(List))->name = AsText(index);
	ShowPieces();
}

void JigsawPanel::ShowPieces() {
	for (int slot = 0; int piece : Jigsaw().JigsawSchedule) Fill(At("Board")->Child(slot++), piece);
	for (int index = 0; int piece : Jigsaw().DebrisList) {
		NodeRef entry = At(List)->Child(index++);
		bool isPlaced = Util::ArrayContain(Jigsaw().JigsawSchedule, piece);
		entry->At("Text")->Show(isPlaced);
		Fill(entry, isPlaced ? 0 : piece);
	}
}

void JigsawPanel::Fill(NodeRef place, int piece) {
	DeleteNoUsePanel::DeleteChild(place, "Text");
	if (piece == 0) return;
	NodeRef picture = PanelUtil::CloneObj(At("Piece"), place);
	picture->name = "Image";
	picture->SetSize(place->Size());
	picture->Get<Image>()->sprite = LoadSprite::GetJigsawDebris(piece);
	auto begin = [this](int source, int index) {
		dragSource = source;
		dragIndex = index;
	};
	auto end = [this](Vec2 point) {
		JigsawRiddle::Drop(dragSource, dragIndex, point);
		ShowPieces();
	};
	picture->Get<UIDragByMocha>()->Init(begin, end, At("Dragged"));
}

void JigsawPanel::ScrollBy(int steps) {
	auto list = Find<Scroll>("Scroll View");
	list->SetPosition({std::clamp(list->Position().x + float(steps) * ScrollStep, 0.f, 1.f), 1});
}

void JigsawPanel::OnClickGluingBtn() {
	if (!JigsawRiddle::IsJigsawTrue()) return Toast(NotRightYet);
	if (!JigsawRiddle::Finish()) return Toast(NoGlue);
	if (auto whole = Open<ShowImageHintPanel>())
		whole->Init(LoadSprite::GetJigsawDebris(Jigsaw().MapID), Word(SoThatIsIt));
	Close();
}
