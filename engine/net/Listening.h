#pragma once

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>

#include <functional>

/// Takes connections on a free port of 127.0.0.1 for as long as the context runs, and gives that port; 0 when there is
/// none. What goes wrong with one, such as too many open files, only makes it pause.
int Listen(asio::io_context &io, std::function<void(asio::ip::tcp::socket)> take);
