#pragma once

#include "engine/base/Json.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct Pet;
namespace CSV {
class local_mail;
}

namespace MailSystem {

/// An item in a mail. Levels and the like count only for pets, artifacts and permanent equipment.
struct MailProp {
	int type = 0, id = 0, count = 0;
	int lv = 0, awake = 0;
	float grow = 0;
	int advance = 0, star = 0;

	static MailProp Create(int type, int id, int count) { return MailProp{type, id, count}.CheckData(); }
	/// Nothing when type, id or count are missing.
	static std::optional<MailProp> Read(const Json &item);
	Json ToJsonObject() const;

	/// Whether each piece is one of its own, with a level.
	bool HasLevel() const;
	/// Clears what its type does not have, and keeps the rest within its bounds.
	MailProp &CheckData();
	/// The pet that it stands for, who belongs to nobody yet. Null when there is no such species.
	std::shared_ptr<Pet> MakePet() const;
};

/// A letter with items: from the game service, or from a row of local_mail.
struct Mail {
	enum Type { OfServer = 1, Local = 2 };
	static constexpr int64_t SystemMailTuration = 1296000; ///< seconds that a server's mail lasts

	int mailID = 0;
	Type mailType = OfServer;
	std::string desc; ///< in all languages
	int64_t date = 0; ///< of a server's mail, on the game's calendar
	std::vector<MailProp> propInfo;
	bool isConfirmed = false; ///< the service has handed it over, but no game was there to take it

	/// Nothing for one that lacks a part.
	static std::optional<Mail> Read(const Json &mail);
	static Mail Of(const CSV::local_mail &row);
	/// Whether today lies between the row's dates.
	static bool IsDue(const CSV::local_mail &row);

	bool IsExpiration() const;
	std::string GetMailName() const;
	std::string GetExpirationTime() const;
	int GetReceiveType() const { return 1; }

private:
	void Enclose(MailProp prop);
	std::optional<int64_t> End() const;
};

} // namespace MailSystem
