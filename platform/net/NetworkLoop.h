#pragma once

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <memory>
#include <mutex>
#include <vector>

namespace platform {

/// What the parts of the real network share. Connections that outlive their network keep it alive,
/// but nothing runs it any more.
struct NetworkLoop {
    /// The way back for other threads, which may outlive the loop.
    struct Door {
        std::mutex mutex;
        boost::asio::io_context* io;
    };

    NetworkLoop() { door->io = &io; }
    ~NetworkLoop() {
        const std::lock_guard lock(door->mutex);
        door->io = nullptr;
    }

    // One thread runs it.
    boost::asio::io_context io{1};
    boost::asio::executor_work_guard<boost::asio::io_context::executor_type> open =
        boost::asio::make_work_guard(io);
    std::shared_ptr<Door> door = std::make_shared<Door>();
    /// For what is being read; it is handed on before anything else is read.
    std::vector<char> buffer = std::vector<char>(64 << 10);
};

/// Sets what all our sockets have in common.
void prepareSocket(boost::asio::ip::tcp::socket& socket);
/// Keeps programs that we start from holding our ports and connections open.
void keepFromChildren(int descriptor);
/// Lets a server start on the port that the system lends to this outgoing connection.
void shareOwnPort(int descriptor);

}  // namespace platform
