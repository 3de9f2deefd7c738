/*
 * Keeps the list of waiting mails and turns a mail into goods. Mails enter from the service's
 * answer or from a local row; they leave by expiring or through RemoveMail, which hands each item
 * to the part of the game that stores its type and then saves. Receiving is a matter for
 * MailBoxSystem, which must have granted the mail before RemoveMail is called.
 */
#include "game/net/mail/MailBox.h"

#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/Toast.h"
#include "game/units/PetData.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/forever_equipment_def.h"

namespace MailSystem {

namespace {

enum { InYourBag = 2871, WaitsAtHome = 6860 };

void GiveArtifact(const MailProp &prop) {
	// The lookup adds an empty entry for an artifact that the player does not have, which the next
	// line fills.
	auto &artifact = PlayerData::Me->artifactBag->ArtifactDic[AsText(prop.id)];
	if (!artifact) artifact = std::make_shared<ArtifactInfo>(ArtifactInfo{.ID = prop.id, .Num = 1});
	// A gift takes nothing from one that has come further.
	artifact->AdvanceLv = std::max(artifact->AdvanceLv, prop.advance);
	// Lv and AdvanceLv are raised separately: an artifact at advance 2, level 30 that meets a gift
	// of advance 3, level 20 ends at advance 3, level 30.
	artifact->Lv = std::max(artifact->Lv, prop.lv);
}

void GiveEquipment(const MailProp &prop) {
	if (!CSV::forever_equipment_def::Get(prop.id)) return;
	ForeverEquipment::AddForeverEquip(ForeverEquipment::CreatForeverEquip(prop.id, prop.advance, prop.lv, prop.star));
}

/// Those with a level come piece by piece.
void Give(const MailProp &prop) {
	// For artifacts, equipment and pets count is not looked at, since Enclose has already made one
	// entry of each piece. A pet of an unknown species gives nothing.
	if (prop.type == PropType::Artifact)
		GiveArtifact(prop);
	else if (prop.type == PropType::ForeverEquipment)
		GiveEquipment(prop);
	else if (prop.type != PropType::Pet)
		DropModule::AddDropProp(prop.type, prop.id, prop.count, DropPropWay::其他);
	else if (auto pet = prop.MakePet())
		PetData::TakeIn(pet);
}

/// The service will not hand it over again, so a kill must not lose it.
void SaveAtOnce() {
	PurchaseDropModule::SaveNow();
	SlotSave::End();
}

} // namespace

bool MailBox::Init(const Json &answer) {
	Json info = NetServices::Payload::Decipher(answer["mailInfo"].Text());
	// Refused before anything is changed. An answer without mailInfo is not refused here.
	if (answer.Has("mailInfo") && !info["mailList"].IsArray()) return false;
	userID = answer["userID"].Int(userID);
	// A mail that cannot be read is skipped without stopping the rest. Holds sees those just added
	// as well, so an id that comes twice in one answer enters once, and a mail already in the box
	// keeps its isConfirmed.
	for (const Json &given : info["mailList"].Elements())
		if (auto mail = Mail::Read(given); mail && !Holds(Mail::OfServer, mail->mailID))
			mailList.push_back(std::make_shared<Mail>(*mail));
	return true;
}

// Does not look for duplicates; the caller asks Holds first.
void MailBox::AddLocalMail(const CSV::local_mail &row) { mailList.push_back(std::make_shared<Mail>(Mail::Of(row))); }

// The type belongs to the key, as a row's id and a service's id may be the same number.
bool MailBox::Holds(Mail::Type mailType, int mailID) const {
	return std::ranges::any_of(mailList,
	                           [=](auto &mail) { return mail->mailType == mailType && mail->mailID == mailID; });
}

bool MailBox::UpdateMail() {
	return std::erase_if(mailList, [](auto &mail) { return mail->IsExpiration(); }) > 0;
}

void MailBox::RemoveMail(std::shared_ptr<Mail> mail) {
	// Taking it out comes first and decides whether anything is given, so a second call for the
	// same mail grants nothing. The pointer is compared, not the id; the parameter keeps the mail
	// alive for the steps below.
	if (!std::erase(mailList, mail)) return;
	auto isForHome = [](const MailProp &prop) { return ElementBag::WaitsAtHome(prop.type); };
	Toast(std::ranges::any_of(mail->propInfo, isForHome) ? WaitsAtHome : InYourBag);
	for (const MailProp &prop : mail->propInfo) Give(prop);
	if (mail->mailType == Mail::Local) {
		// Noted in both saves, because either one is enough for MailBoxSystem to leave the row out
		// next time.
		FileSaveData::Me->GSystem.receiveLocalMailList.push_back(mail->mailID);
		GameInfoData::Me->receiveLocalMailList.push_back(mail->mailID);
	}
	SaveAtOnce();
}

} // namespace MailSystem
