/*
 * Teams a player up with a rival for a limited time, either because a rival accepts his invitation
 * or because he accepts a rival's. Nothing runs in the background: MuseumTeams::At lets a due
 * acceptance and the raids of past hours happen when somebody asks. Handlers therefore call it,
 * mostly through Of, before they read or change invitations and teams. The rivals' invitations are
 * computed anew from the time, so listing and accepting see the same ones within a round.
 */
#include "service/museum/MuseumTeams.h"

#include "engine/base/Texts.h"
#include "service/museum/Museums.h"
#include "service/museum/RaidTries.h"
#include "service/museum/Raids.h"
#include "service/museum/Sides.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"

#include <algorithm>
#include <random>

namespace Service {

using MuseumTeams::Team;

namespace {

/// `raided` is when the leader was last on his way with the player. Invitations of rivals need no table.
constexpr const char *TeamTables = R"(
	CREATE TABLE IF NOT EXISTS museum_teams (
		user INTEGER PRIMARY KEY, mate INTEGER NOT NULL, percent INTEGER NOT NULL, since INTEGER NOT NULL,
		leads INTEGER NOT NULL, raided INTEGER NOT NULL);
	CREATE TABLE IF NOT EXISTS museum_invitations (
		user INTEGER PRIMARY KEY, percent INTEGER NOT NULL, combat INTEGER NOT NULL, time INTEGER NOT NULL))";

enum TeamRefusal { InvitesAlready = 17623, HasTeamAlready = 17624, NotInviting = 17626, IsTaken = 17628 };

// Invitations and teams last equally long.
int64_t Lasts() { return Museums::Rules()["teamRequestExpire"].Int64() * Hour; }

Json InvitationOf(State &state, int64_t user) {
	// An invitation that has run out may still have its row, but does not count any more.
	return state.store.Row("SELECT * FROM museum_invitations WHERE user = ? AND time + ? > ?",
	                       {user, Lasts(), state.Now()});
}

void Form(State &state, int64_t user, int64_t mate, int percent, int64_t since, bool leads) {
	state.store.Run("DELETE FROM museum_invitations WHERE user = ?", {user});
	// `raided` begins at the team's start, so the first raid comes an hour later. A row left from
	// a former team is replaced.
	state.store.Run("INSERT OR REPLACE INTO museum_teams VALUES (?, ?, ?, ?, ?, ?)",
	                {user, mate, percent, since, leads, since});
}

Json DescribeInvitation(State &state, int64_t user, int64_t time, int percent, int64_t combat) {
	return Json::Object()
	    .Set("time", time)
	    .Set("nickName", Players::NameOf(state, user))
	    .Set("rewardPercent", percent)
	    .Set("totalCombat", combat);
}

/// Three to five rivals always look for somebody; each few hours they are others.
Json InvitationsOfRivals(State &state, int64_t user) {
	constexpr int64_t Round = 6 * Hour;
	constexpr int Least = 3, More = 3, Percents[] = {30, 40, 50, 60, 70};
	int64_t round = state.Now() / Round, begin = round * Round;
	// The round is the seed, so each call within the same six hours draws the same numbers. Accept
	// depends on this to find what ListInvitations showed. Changing the number or order of draws
	// changes every later invitation.
	std::mt19937_64 luck{uint64_t(round)};
	std::vector<int64_t> rivals = Museums::Others(state, user);
	std::erase_if(rivals, [](int64_t other) { return !Rivals::Find(other); });
	// The mate of a running team; he is not offered again.
	int64_t mate =
	    state.store
	        .Value("SELECT mate FROM museum_teams WHERE user = ? AND since + ? > ?", {user, Lasts(), state.Now()})
	        .Int64();
	Json invitations = Json::Object();
	// 3 plus 0, 1 or 2.
	size_t count = Least + luck() % More;
	// With 20 rivals and a count of 4, each part has 5: the first pick is from places 0 to 4, the
	// second from 5 to 9. The lower limit of 1 keeps the remainder from dividing by zero when
	// there are fewer rivals than picks.
	for (size_t i = 0; i < count && !rivals.empty(); i++) {
		// One from each part of the list, so that there is somebody for everybody
		size_t part = rivals.size() / count, place = i * part + luck() % std::max<size_t>(part, 1);
		int percent = Percents[luck() % std::size(Percents)];
		// Up to 59 minutes before the round began, so the time never lies in the future. It is
		// drawn even for the mate, who is skipped only afterwards, and the others' numbers stay
		// the same.
		int64_t time = begin - int64_t(luck() % 60) * Minute;
		if (rivals[place] != mate)
			invitations.Set(AsText(rivals[place]), DescribeInvitation(state, rivals[place], time, percent,
			                                                          Museums::StrengthOf(state, rivals[place])));
	}
	return invitations;
}

/// A minute after the player's own invitation one of about his strength accepts it.
void LetAccept(State &state, int64_t user) {
	Json invitation = InvitationOf(state, user);
	if (invitation.IsNull() || invitation["time"].Int64() + Minute > state.Now()) return;
	int64_t best = 0, nearest = INT64_MAX;
	for (int64_t other : Museums::Others(state, user)) {
		int64_t far = std::abs(Museums::StrengthOf(state, other) - invitation["combat"].Int64());
		// Being strictly nearer is required, so the first of several equally near rivals is taken.
		if (Rivals::Find(other) && far < nearest) nearest = far, best = other;
	}
	// The team starts a minute after the invitation, however late this is noticed, and its time
	// runs from there. The player leads it, so LetLead does not apply.
	if (best) Form(state, user, best, invitation["percent"].Int(), invitation["time"].Int64() + Minute, true);
}

/// Where a rival leads, he sets out once an hour, and takes the player along as long as that day allows. They call on
/// rivals: another player would know nothing of it.
void LetLead(State &state, int64_t user, const Json &team) {
	// Raids are made up for until now, but not beyond the end of the team.
	int64_t mate = team["mate"].Int64(), end = std::min(state.Now(), team["since"].Int64() + Lasts());
	int64_t time = team["raided"].Int64();
	std::vector<int64_t> others = Museums::Others(state, user);
	std::erase_if(others, [mate](int64_t other) { return other == mate || !Rivals::Find(other); });
	// One step for each full hour: last raided at 10:00 and asked at 12:30, he sets out at 11:00
	// and 12:00, and 12:00 is stored.
	while (time + Hour <= end && !others.empty()) {
		time += Hour;
		int day = DayOf(time);
		// The try is charged to the day of the raid, not to today. An hour without a try left
		// still passes, so the loop moves on to the next day.
		if (RaidTries::Left(state, user, RaidTry::Team, day) < 1) continue;
		RaidTries::Take(state, user, RaidTry::Team, day);
		Raids::Raid raid{.attacker = mate, .stars = state.Roll(3, 10), .time = Raids::FreeTime(state, user, time)};
		raid.defender = others[size_t(state.Roll(0, int(others.size())))];
		Json plunder = Json::Object();
		// Each machine that the defender had at that time gives 15 for each star: 4 stars make 60.
		for (const auto &machine : Museums::MachinesOf(state, raid.defender, raid.time))
			plunder.Set(Format("{0}_{1}", machine.id, machine.lv), raid.stars * 15);
		Raids::AddRecord(state, user, Raids::OfTeam,
		                 Raids::Describe(state, raid.defender, raid, plunder)
		                     .Set("type", 3)
		                     .Set("teammateUserID", mate)
		                     .Set("teammateNickName", Players::NameOf(state, mate))
		                     .Set("rewardPercent", team["percent"])
		                     .Set("intrusionIntegral", 0));
	}
	// Without this the same hours would be raided again at the next call.
	state.store.Run("UPDATE museum_teams SET raided = ? WHERE user = ?", {time, user});
}

Json WithTeam(Call &call) { return Json::Object().Set("teamInfo", MuseumTeams::Describe(call.state, call.user)); }

Json ListInvitations(Call &call) {
	State &state = call.state;
	// An invitation that is due has to become a team first, or it would still be listed below.
	MuseumTeams::Of(state, call.user);
	Json all = InvitationsOfRivals(state, call.user);
	if (Json own = InvitationOf(state, call.user); !own.IsNull())
		all.Set(AsText(call.user),
		        DescribeInvitation(state, call.user, own["time"].Int64(), own["percent"].Int(), own["combat"].Int64()));
	return Museums::Done(
	    WithTeam(call).Set("teamRequestList", all).Set("resourceBaseInfo", Sides::BaseInfo(state, call.user)));
}

/// Why he can join nobody, or nothing.
std::optional<int> WhyNotJoin(Call &call) {
	// Asked first, because this call may turn the invitation into a team; the next check then sees
	// the present state.
	if (MuseumTeams::Of(call.state, call.user).mate) return HasTeamAlready;
	if (!InvitationOf(call.state, call.user).IsNull()) return InvitesAlready;
	if (RaidTries::Left(call.state, call.user, RaidTry::Team) < 1) return RaidTries::NoTeamAttackLeft;
	return {};
}

Json Invite(Call &call) {
	int percent = call.data["rewardPercent"].Int();
	if (percent < 1 || percent > 99) return Museums::Refuse(Code::Faulty);
	if (auto refusal = WhyNotJoin(call)) return Museums::Refuse(*refusal);
	// Only who leads spends an attack of his own, too.
	if (RaidTries::Left(call.state, call.user, RaidTry::Attack) < 1) return Museums::Refuse(RaidTries::NoAttackLeft);
	// Takes the place of an invitation that has run out, whose row may still be there.
	call.state.store.Run("INSERT OR REPLACE INTO museum_invitations VALUES (?, ?, ?, ?)",
	                     {call.user, percent, call.data["totalCombat"].Int(), call.state.Now()});
	return Museums::Done(
	    WithTeam(call).Set("teamRequest", DescribeInvitation(call.state, call.user, call.state.Now(), percent,
	                                                         call.data["totalCombat"].Int())));
}

Json Withdraw(Call &call) {
	// A rival may have accepted by now. The invitation is then gone, and withdrawing is refused.
	MuseumTeams::Of(call.state, call.user);
	int count = call.state.store.Run("DELETE FROM museum_invitations WHERE user = ?", {call.user});
	return count > 0 ? Museums::Done(WithTeam(call)) : Museums::Refuse(NotInviting);
}

Json Accept(Call &call) {
	if (auto refusal = WhyNotJoin(call)) return Museums::Refuse(*refusal);
	int64_t mate = call.data["teammateUserID"].Int64();
	// Computed again rather than taken from the request. When a new round has begun since the list
	// was shown, the invitation may be missing and counts as taken.
	const Json invitations = InvitationsOfRivals(call.state, call.user);
	const Json &invitation = invitations[AsText(mate)];
	if (invitation.IsNull()) return Museums::Refuse(IsTaken);
	Form(call.state, call.user, mate, invitation["rewardPercent"].Int(), call.state.Now(), false);
	return Museums::Done(WithTeam(call));
}

Json Quit(Call &call) {
	// The mate's raids that are due are recorded before the team is deleted.
	MuseumTeams::Of(call.state, call.user);
	call.state.store.Run("DELETE FROM museum_teams WHERE user = ?", {call.user});
	return Museums::Done(WithTeam(call));
}

Json ShowMate(Call &call) {
	Json data = WithTeam(call);
	if (int64_t mate = MuseumTeams::Of(call.state, call.user).mate)
		data.Set("teamFormation", Museums::DefenceOf(call.state, mate));
	return Museums::Done(data);
}

// Times later than ?1 are moved back to it; with a `raided` in the future, LetLead would wait
// until the clock had passed it.
const Added teams({
    .tables = TeamTables,
    .setBack =
        {"UPDATE museum_teams SET since = min(since, ?1), raided = min(raided, ?1) WHERE max(since, raided) > ?1",
         "UPDATE museum_invitations SET time = ?1 WHERE time > ?1"},
    .routes = {{"/match/getMuseumunTeamRequestList", ListInvitations, Packed},
               {"/match/launchMuseumTeamRequest", Invite, Packed},
               {"/match/cancelMuseumTeamRequest", Withdraw, Packed},
               {"/match/acceptMuseumTeamRequest", Accept, Packed},
               {"/match/quitMuseumTeam", Quit, Packed},
               {"/match/seeMuseumTeammateFormation", ShowMate, Packed}},
});

} // namespace

Team MuseumTeams::Of(State &state, int64_t user) { return At(state, user, state.Now()); }

Team MuseumTeams::At(State &state, int64_t user, int64_t time) {
	// Acceptance and raids are brought up to now, whatever `time` is asked for.
	LetAccept(state, user);
	Json team = state.store.Row("SELECT * FROM museum_teams WHERE user = ?", {user});
	if (team.IsNull()) return {};
	// Comes before the end is checked, so that the raids of the last hours are still recorded.
	if (!team["leads"].Bool()) LetLead(state, user, team);
	int64_t end = team["since"].Int64() + Lasts();
	constexpr int64_t Kept = 24 * Hour; // for the raids that had begun
	if (end + Kept <= state.Now()) state.store.Run("DELETE FROM museum_teams WHERE user = ?", {user});
	// A team that ended at 10:00 is still found at 15:00 for a `time` of 9:00, but not for the
	// present. A day after its end it is gone for any time.
	if (end <= time || end + Kept <= state.Now()) return {};
	return {team["mate"].Int64(), team["percent"].Int(), team["since"].Int64(), team["leads"].Bool()};
}

Json MuseumTeams::Describe(State &state, int64_t user) {
	// Has to come first: it may use up the invitation that "isSearch" asks about.
	Team team = Of(state, user);
	constexpr int Leader = 1, Member = 2;
	return Json::Object()
	    .Set("isSearch", int(!InvitationOf(state, user).IsNull()))
	    .Set("hasTeam", int(team.mate != 0))
	    .Set("teammateUserID", team.mate)
	    .Set("teammateNickName", team.mate ? Players::NameOf(state, team.mate) : "")
	    .Set("rewardPercent", team.percent)
	    .Set("totalCombat", team.mate ? Museums::StrengthOf(state, team.mate) : 0)
	    .Set("teamTime", team.since)
	    .Set("identity", !team.mate   ? 0
	                     : team.leads ? Leader
	                                  : Member);
}

} // namespace Service
