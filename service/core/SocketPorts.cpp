#include "service/core/SocketPorts.h"

#include "engine/net/Wrapping.h"
#include "service/features/Accounts.h"
#include "service/features/Players.h"

namespace Service {

using Kind = SocketFrame::Kind;

namespace {

constexpr std::string_view GameRoute = "match.matchHandler.allRequest", Filler = "Keldmoor";

Json AnswerGameRequest(Call &call) {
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
}

Sockets::Handlers SocketPorts::Handlers() {
	return {
	    .received = [this](Sockets::Link link, SocketFrame frame) { Receive(link, frame); },
	    .closed =
	        [this](Sockets::Link link) {
		        std::lock_guard lock(mutex);
		        peers.erase(link);
	        },
	};
}

void SocketPorts::Receive(Sockets::Link link, const SocketFrame &frame) {
	if (frame.kind == Kind::Hello) sockets.Send(link, {Kind::Hello});
	if (frame.kind != Kind::Request) return;
	Spoil spoil = spoiler.Take(frame.route);
	Call call{state, Wrapping::Unwrap(frame.body).value_or(Json())};
	Json answer = Answer(spoil.code);
	if (spoil.kind != Spoil::OtherCode) {
		std::lock_guard lock(mutex);
		if (!state.Change([&](State &) { answer = Carry(frame.route, call, peers[link]); }))
			answer = Answer(Code::Broken);
	}
	spoil.Forge(answer, state.keys);
	if (frame.route == GameRoute) answer = Wrapping::Wrap(answer, Filler).Set("reqID", frame.body["reqID"]);
	Send(link, {Kind::Answer, frame.id, "", std::move(answer)}, spoil);
}

Json SocketPorts::Carry(const std::string &route, Call &call, Peer &peer) const {
	if (route == "gate.gateHandler.queryEntry")
		return Answer(Code::Accepted).Set("host", state.addresses.host).Set("port", int(connectorPort));
	if (route == "connector.entryHandler.entry") {
		Json answer = Players::Enter(call);
		peer = {call.account, call.user};
		return answer;
	}
	if (route == "connector.entryHandler.reenter") {
		call.body.Set("userID", call.body["username"]);
		peer = Accounts::Admits(call, Access::Player) ? Peer{call.account, call.user, true} : Peer();
		return Answer(peer.isInGame ? Code::Done : Code::Expired);
	}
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
	sockets.Send(link, isHeld ? SocketFrame{Kind::Heartbeat, answer.id} : answer);
}

bool SocketPorts::Push(int64_t user, const std::string &route, const Json &body) {
	std::lock_guard lock(mutex);
	bool isSent = false;
	for (const auto &[link, peer] : peers)
		if (peer.isInGame && peer.user == user)
			isSent |= sockets.Send(link, {Kind::Push, 0, route, Wrapping::Wrap(body, Filler)});
	return isSent;
}

} // namespace Service
