/*
 * Serves the game's socket connections and remembers who is at the other end of each. A request
 * goes from Receive to Serve, which has Carry answer it within a state change and then stores the
 * peer and sends the answer. The state reaches players through the two hooks set in the
 * constructor. The peers, the pushes under way and the push counter are shared between threads and
 * are touched only under the mutex.
 */
#include "service/core/SocketPorts.h"

#include "engine/net/Traffic.h"
#include "engine/net/Wrapping.h"
#include "service/players/Accounts.h"
#include "service/players/Players.h"

namespace Service {

using Kind = SocketFrame::Kind;

namespace {

constexpr std::string_view GameRoute = "match.matchHandler.allRequest", Filler = "Keldmoor";

Json AnswerGameRequest(Call &call) {
	// call.user comes from the connection, so a body that names another user is turned away.
	if (call.body["userID"].Int64() != call.user) return Answer(Code::Expired);
	for (const Feature *feature : Feature::All())
		for (const GameRequest &request : feature->gameRequests)
			if (request.requestCode == call.body["requestCode"].Int(-1)) return request.answer(call);
	return Answer(Code::Soft);
}

} // namespace

SocketPorts::SocketPorts(State &state, Spoiler &spoiler) : state(state), spoiler(spoiler) {
	gatePort = sockets.Listen();
	connectorPort = sockets.Listen();
	if (!gatePort || !connectorPort) throw std::runtime_error("there is no free port");
	// Both hooks point at this object, so it has to be there for as long as the state may call
	// them.
	state.deliver = [this](const Pushed &push) { Push(push); };
	state.isThere = [this](int64_t user) { return IsThere(user); };
}

Sockets::Handlers SocketPorts::Handlers() {
	return {
	    .received = [this](Sockets::Link link, SocketFrame frame) { Receive(link, frame); },
	    .closed =
	        [this](Sockets::Link link) {
		        std::lock_guard lock(mutex);
		        peers.erase(link);
		        // No heartbeat will come for these pushes any more; erasing them lets go of the
		        // busy marks that they hold.
		        std::erase_if(underWay, [&](const auto &push) { return push.first.first == link; });
	        },
	};
}

void SocketPorts::Receive(Sockets::Link link, const SocketFrame &frame) {
	if (frame.kind == Kind::Hello) sockets.Send(link, {Kind::Hello});
	if (frame.kind == Kind::Request) Serve(link, frame);
	if (frame.kind != Kind::Heartbeat) return;
	std::lock_guard lock(mutex);
	// A heartbeat carries the id of the push that it confirms. An id that is not under way changes
	// nothing.
	underWay.erase({link, frame.id});
}

void SocketPorts::Serve(Sockets::Link link, const SocketFrame &request) {
	auto busy = Traffic::Busy(); // until the pushes behind the answer are under way, too
	Spoil spoil = spoiler.Take(request.route);
	Peer peer;
	{
		std::lock_guard lock(mutex);
		// A copy, so that the mutex is free during the change: the state calls Push from there,
		// and that locks it again. A new link gets an empty peer here.
		peer = peers[link];
	}
	// What a stranger has wrapped stays so.
	Call call{state, peer.isInGame ? Wrapping::Unwrap(request.body).value_or(Json()) : request.body};
	Json answer = Answer(spoil.code);
	// The state calls this after the commit and before it delivers pushes. So the answer leaves
	// ahead of the pushes that the request caused, and Push already knows a peer who has just
	// logged in. When nothing was stored, the old peer stays.
	auto send = [&](bool isStored) {
		if (isStored) {
			std::lock_guard lock(mutex);
			peers[link] = peer;
			if (peer.user) sockets.Trust(link);
		} else {
			answer = Answer(Code::Broken);
		}
		spoil.Forge(answer, state.keys);
		if (request.route == GameRoute) answer = Wrapping::Wrap(answer, Filler).Set("reqID", request.body["reqID"]);
		Send(link, {Kind::Answer, request.id, "", std::move(answer)}, spoil);
	};
	if (spoil.kind == Spoil::OtherCode)
		send(true);
	else
		state.Change([&](State &) { answer = Carry(request.route, call, peer); }, send);
}

Json SocketPorts::Carry(const std::string &route, Call &call, Peer &peer) const {
	if (route == "gate.gateHandler.queryEntry")
		return Answer(Code::Accepted).Set("host", state.addresses.host).Set("port", int(connectorPort));
	if (route == "connector.entryHandler.entry") {
		Json answer = Players::Enter(call);
		// isInGame stays false: after this the connection may create a player, but game requests
		// and pushes wait for the reenter route.
		peer = {call.account, call.user};
		return answer;
	}
	if (route == "connector.entryHandler.reenter") {
		// This route names the user in another member; it is copied before Admits looks at the
		// call.
		call.body.Set("userID", call.body["username"]);
		peer = Accounts::Admits(call, Access::Player) ? Peer{call.account, call.user, true} : Peer();
		return Answer(peer.isInGame ? Code::Done : Code::Expired);
	}
	// From here on the connection says who is calling, not the body.
	call.account = peer.account;
	call.user = peer.user;
	if (route == "connector.roleHandler.createPlayer") return peer.user ? Players::Create(call) : Answer(Code::Expired);
	if (route == GameRoute) return peer.isInGame ? AnswerGameRequest(call) : Answer(Code::Expired);
	return Answer(Code::Faulty);
}

void SocketPorts::Send(Sockets::Link link, SocketFrame answer, const Spoil &spoil) {
	if (spoil.kind == Spoil::Garbage) answer.body = Json::Object().Set("__data__", "garbage");
	if (spoil.kind == Spoil::Empty) answer.body = {};
	if (spoil.kind == Spoil::Late) spoiler.After(spoil.delay, [=, this] { sockets.Send(link, answer); });
	bool isHeld = spoil.kind == Spoil::Late || spoil.kind == Spoil::Lost;
	// A held answer is replaced at once by a heartbeat with its id. The late one follows when its
	// time has come; for a lost one nothing more is sent.
	sockets.Send(link, isHeld ? SocketFrame{Kind::Heartbeat, answer.id} : answer);
}

bool SocketPorts::IsThere(int64_t user) {
	std::lock_guard lock(mutex);
	return std::ranges::any_of(peers, [&](auto &each) { return each.second.isInGame && each.second.user == user; });
}

bool SocketPorts::Push(const Pushed &push) {
	std::lock_guard lock(mutex);
	bool isSent = false;
	for (const auto &[link, peer] : peers) {
		// A user with two connections in the game gets the push on both, each with an id of its
		// own. One that went out is enough for true.
		if (!peer.isInGame || peer.user != push.user) continue;
		SocketFrame frame{Kind::Push, ++lastPush, push.route, Wrapping::Wrap(push.body, Filler)};
		auto busy = Traffic::Busy();
		if (!sockets.Send(link, frame)) continue;
		// Noted while the mutex is still held. The confirming heartbeat needs it as well, so it
		// cannot come before there is an entry to erase.
		underWay[{link, frame.id}] = busy;
		isSent = true;
	}
	return isSent;
}

} // namespace Service
