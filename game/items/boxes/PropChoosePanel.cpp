/*
 * Shows a list of items as cells and hands the place of the chosen one to a callback. Each cell is
 * named after its place in PropList, which is how a gesture finds its item and how ShowLight finds
 * the cell. At most one item is chosen at a time, in ChooseIndex, and the callback runs only on
 * confirmation.
 */
#include "game/items/boxes/PropChoosePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/ui/gestures/ListenClickEventType.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

COMPONENT_NAME(PropChoosePanel)

static constexpr const char *Choices = "Content/Scroll View/Viewport/Content";

void PropChoosePanel::Created() {
	SetText("Content/TrueBtn/Text", Word(Words::Confirm));
	OnClick("Content/Ret", &PropChoosePanel::OnClose);
	OnClick("Content/TrueBtn", &PropChoosePanel::OnClickTrue);
}

void PropChoosePanel::Init(std::string TitleDesc, const Records<PropInfo> &propInfos, int defaultIndex,
                           std::function<void(int)> action) {
	PropList = propInfos;
	// Expected to be a place in the list, or -1 to begin without a choice: a confirmation without
	// any tap passes it on as it is.
	ChooseIndex = defaultIndex;
	Callback = std::move(action);
	SetText("Content/Title", std::move(TitleDesc));
	DeleteNoUsePanel::DeleteChild(At(Choices), "");
	for (size_t i = 0; i < PropList.size(); i++) {
		const PropInfo &prop = *PropList[i];
		NodeRef copy = PanelUtil::CloneObj(At("Content/Scroll View/Item"), At(Choices));
		copy->name = AsText(int(i));
		copy->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(prop.Type, prop.ID, -1);
		copy->Find<Text>("Num")->text = AsText(prop.Num);
		copy->At("Light")->Show(int(i) == ChooseIndex);
		auto gestures = copy->Add<ListenClickEventType>();
		gestures->ClickOBJEvent.Add([this](NodeRef item) { ClickItem(item); });
		gestures->LongClickOBJEvent.Add([this](NodeRef item) { LongClickItem(item); });
		gestures->ClickUpEvent.Add([this] { ClickUp(); });
	}
}

void PropChoosePanel::ShowLight(int index, bool on) const {
	// A place without a cell, such as -1, is passed over, so callers need not ask whether anything
	// is chosen.
	if (NodeRef item = At(Choices)->Child(AsText(index))) item->At("Light")->Show(on);
}

void PropChoosePanel::ClickItem(const NodeRef &copy) {
	// A click that comes between a long press and the ClickUp that ends it is ignored; otherwise
	// looking at an item would also change the choice.
	if (IsLongClick) return;
	int index = ToInt(copy->name), before = ChooseIndex;
	ShowLight(before, false);
	// Tapping the chosen item takes the choice back: with 2 chosen, a tap on 2 gives -1 and a tap
	// on 4 gives 4.
	ChooseIndex = index == before ? -1 : index;
	ShowLight(ChooseIndex, true);
}

void PropChoosePanel::LongClickItem(const NodeRef &copy) {
	const PropInfo &prop = *PropList.at(ToInt(copy->name));
	PropModule::ShowPropInfo(prop.Type, prop.ID, prop.Num);
	IsLongClick = true;
}

void PropChoosePanel::OnClickTrue() {
	// Called before the panel closes. Without a choice, confirming does the same as leaving.
	if (ChooseIndex >= 0 && Callback) Callback(ChooseIndex);
	OnClose();
}
