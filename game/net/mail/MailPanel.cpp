/*
 * Shows the box and lets the player receive a mail. Created asks for the box, whose arrival sets
 * mailBox and leads to the first Init; until then Frame and Init do nothing. Init rebuilds the
 * list, which settles currentMail, and then the right side, which depends on it. Receiving goes
 * from the button through a question to MailBoxSystem::ReceiveMail, and only what that grants is
 * removed from the box and given.
 */
#include "game/net/mail/MailPanel.h"

#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/ItemLimits.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/net/requests/HttpRequest.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/PetData.h"
#include "tables/forever_equipment_def.h"

#include <algorithm>

namespace MailSystem {

COMPONENT_NAME(MailPanel)

namespace {

enum {
	NoMail = 2866,
	Enclosed = 2868,
	Claim = 2870,
	Title = 2872,
	AskToReceive = 2874,
	OnlyInAGame = 4903,
	NoMailAtTitle = 8545
};
constexpr const char *Entries = "Scroll View/Viewport/Content";

const Sprite *GetMaterialSprite(const MailProp &prop) {
	if (prop.type != PropType::ForeverEquipment) return LoadSprite::GetMaterialSprite(prop.type, prop.id);
	auto *row = CSV::forever_equipment_def::Get(prop.id);
	// Equipment has one picture per star, and stars beyond the list use the last one: with 4
	// pictures, star 5 takes index 3. The test for an empty list keeps the index from becoming -1.
	return row && !row->res().empty()
	           ? LoadSprite::GetForeverEquipIcon(row->res()[std::min(prop.star, row->res().size() - 1)])
	           : nullptr;
}

/// On a picture with a child "Text".
void ShowProp(NodeRef icon, const MailProp &prop) {
	const Sprite *sprite = GetMaterialSprite(prop);
	// Without a picture the icon stays as the template has it, label included.
	if (!sprite) return;
	icon->Get<Image>()->sprite = sprite;
	std::string &label = icon->Find<Text>("Text")->text;
	// A pet's label is set below to its level. Artifacts and equipment keep the text of the
	// template.
	if (!prop.HasLevel()) label = AsText(prop.count);
	if (prop.type != PropType::Pet) return;
	icon->Get<Image>()->color = PetData::GetPetColor(prop.awake);
	label = Word(Words::Level) + Word(Words::Colon) + AsText(prop.lv);
}

void OnClickPropinfo(const MailProp &prop) {
	if (prop.type == PropType::Pet) {
		// Made only to be looked at; nothing here adds it to the player's pets. It is made before
		// the panel is opened, so an unknown species opens none.
		auto pet = prop.MakePet();
		if (auto info = pet ? Open<PropInfoPanel>() : nullptr) info->Init(pet);
	} else if (prop.type != PropType::ForeverEquipment) {
		PropInfoPanel::Show(prop.type, prop.id, prop.count);
	} else if (auto info = Open<PropInfoPanel>()) {
		info->InitForeverEquip(prop.type, prop.id, prop.star, prop.count);
	}
}

void Mark(NodeRef entry, bool isChosen) {
	entry->Get<Image>()->sprite = LoadSprite::GetCommen(isChosen ? "ShopClick_2" : "ShopClick_1");
}

} // namespace

void MailPanel::Created() {
	SetText("Title", Word(Title));
	SetText("Right/Hint", Word(Enclosed));
	SetText("Right/ReceiveBtn/Text", Word(Claim));
	OnClick("Right/ReceiveBtn", &MailPanel::OnClickReceive);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	// The answer may come after the panel has closed, hence the test of self. It may also come at
	// once, within this call, if the box needs no fetching.
	MailBoxSystem::GetAllMail([self = Ref(this)](MailBox &box) {
		if (!self) return;
		self->mailBox = &box;
		self->Init();
	});
}

void MailPanel::Frame() {
	updateTimer += Clock::RealStep();
	if (updateTimer < 1) return;
	updateTimer = 0;
	if (!mailBox) return;
	// Each mail has one entry, so a different number means that mails were added or removed
	// elsewhere, as by an unseen fetch. It is compared before UpdateMail changes the list.
	bool hasNews = mailBox->mailList.size() != At(Entries)->Children().size();
	if (mailBox->UpdateMail() || hasNews) Init();
}

void MailPanel::Init() {
	if (!mailBox) return;
	InitMailList();
	InitMailInfo();
}

void MailPanel::InitMailList() {
	NodeRef content = At(Entries);
	DeleteNoUsePanel::DeleteChild(content, "");
	std::string why = NetServices::HttpRequest::WhyUnknown(MailBoxSystem::HasAnswered());
	bool isAtTitle = LoadPanel::PanelIsActive("StartUIPanel");
	// If the service's mails could not be learned, the reason is shown in place of the claim that
	// there are none.
	SetText("NullList", !why.empty() ? why : Word(isAtTitle ? NoMailAtTitle : NoMail));
	const auto &mails = mailBox->mailList;
	At("NullList")->Show(mails.empty());
	// If the chosen mail is still there, its place is noted anew, as mails before it may have
	// gone. Otherwise the mail now at that place is chosen: after the third of five goes, place 2
	// holds the former fourth; after the last goes, min(4, 3) picks the new last.
	if (auto chosen = std::ranges::find(mails, currentMail); chosen != mails.end())
		place = size_t(chosen - mails.begin());
	else
		currentMail = mails.empty() ? nullptr : mails[std::min(place, mails.size() - 1)];
	int number = 0;
	for (const auto &mail : mails) {
		NodeRef entry = PanelUtil::CloneObj(At("Item"), content);
		entry->name = AsText(++number);
		if (mail == currentMail) currentObject = entry;
		Mark(entry, mail == currentMail);
		if (!mail->propInfo.empty()) ShowProp(entry->At("Icon"), mail->propInfo.front());
		entry->Find<Text>("Name")->text = mail->GetMailName();
		// The function holds its own pointer to the mail, which therefore outlives its removal
		// from the box.
		Uncovered::Keep(entry->Find<Text>("Time"), [mail] { return mail->GetExpirationTime(); });
		entry->Get<Button>()->click.Add([=, this] { OnClickMail(mail, entry); });
	}
}

void MailPanel::InitMailInfo() {
	At("Right")->Show(currentMail != nullptr);
	if (!currentMail) return;
	SetText("Right/Name", currentMail->GetMailName());
	Uncovered::Keep(Find<Text>("Right/Time"), [mail = currentMail] { return mail->GetExpirationTime(); });
	SetText("Right/Image/Scroll View/Viewport/Content/Desc", DescFormat::GetDesc(currentMail->desc));
	// These views are reused for every mail and would otherwise keep the position scrolled to in
	// the one before.
	for (const char *list : {"Right/Image/Scroll View", "Right/Scroll View"}) Find<Scroll>(list)->SetPosition({0, 1});
	NodeRef content = At("Right/Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(content, "");
	int number = 0;
	for (const MailProp &prop : currentMail->propInfo) {
		NodeRef item = PanelUtil::CloneObj(At("Right/PropItem"), content);
		item->name = AsText(++number);
		ShowProp(item->At("Icon"), prop);
		// Captured by value, since the mail may be gone by the time of the click.
		item->Get<Button>()->click.Add([prop] { OnClickPropinfo(prop); });
	}
}

void MailPanel::OnClickMail(std::shared_ptr<Mail> mail, NodeRef entry) {
	if (mail == currentMail) return;
	// The old entry must lose its mark before currentObject is replaced below.
	Mark(currentObject, false);
	Mark(entry, true);
	currentMail = mail;
	currentObject = entry;
	// Kept up to date so that InitMailList finds the neighbour once this mail has gone.
	place = size_t(std::ranges::find(mailBox->mailList, mail) - mailBox->mailList.begin());
	InitMailInfo();
}

void MailPanel::OnClickReceive() {
	// Checked before asking, so that the player does not confirm what cannot be granted.
	// ReceiveMail checks again, as the game may end while the question is open.
	if (currentMail && !MailBoxSystem::HasPlaceFor(*currentMail)) return Toast(OnlyInAGame);
	auto question = currentMail ? Open<SmallHintPanel>() : nullptr;
	if (!question) return;
	// Too little room only adds a warning; the player may still confirm. With room for 5, a count
	// of 8 brings it up.
	bool isTooMuch = std::ranges::any_of(currentMail->propInfo, [](const MailProp &prop) {
		return prop.count > ItemLimits::RoomFor(prop.type, prop.id);
	});
	std::string text = Word(AskToReceive) + (isTooMuch ? "\n" + InRed(ItemLimits::FullText()) : "");
	// The mail is fixed when the question opens, so the answer applies to it even if another has
	// been chosen since.
	question->Init_2(Word(Words::Note), text, Word(Words::Confirm), Word(Words::Cancel),
	                 [self = Ref(this), mail = currentMail] {
		                 if (self) self->Receive(mail);
	                 });
}

void MailPanel::Receive(std::shared_ptr<Mail> mail) {
	// The callback holds the box and not the panel: a granted mail must be given even if the panel
	// was closed meanwhile. Me is then the panel open at that time, if there is one, and is
	// refreshed after a refusal too.
	MailBoxSystem::ReceiveMail(mail, [box = mailBox](std::shared_ptr<Mail> granted) {
		if (granted) box->RemoveMail(granted);
		if (Me) Me->Init();
	});
}

} // namespace MailSystem
