/*
 * Sends the remaining bytes, shuts down the sending side and discards input until the peer closes
 * or time runs out. send() and drain() try at once and come back through continueAfter() when the
 * socket is ready. The pending waits own the object, until end() cancels them. The socket must be
 * non-blocking, or a step would hold up the thread.
 */
#include "platform/net/Farewell.h"

#include <array>
#include <boost/asio/steady_timer.hpp>
#include <chrono>
#include <memory>
#include <utility>

namespace platform {

using boost::asio::ip::tcp;
using boost::system::error_code;

namespace {

constexpr std::chrono::seconds PATIENCE{5};

class Farewell : public std::enable_shared_from_this<Farewell> {
public:
    Farewell(tcp::socket socket, Bytes rest)
        : socket_(std::move(socket)), timer_(socket_.get_executor()), rest_(std::move(rest)) {}

    void start() {
        limitTime();
        send();
    }

private:
    void send() {
        error_code error;
        while (!error && sent_ < rest_.size()) {
            const auto rest = boost::asio::buffer(rest_.data() + sent_, rest_.size() - sent_);
            sent_ += socket_.send(rest, 0, error);
        }
        if (!error) socket_.shutdown(tcp::socket::shutdown_send, error);
        if (!error) return drain();
        continueAfter(error, tcp::socket::wait_write, &Farewell::send);
    }

    void drain() {
        std::array<char, 16 << 10> unwanted;
        error_code error;
        // The peer's close arrives as the error eof, which leads continueAfter() to end(); after
        // mere bytes the wait starts again.
        socket_.receive(boost::asio::buffer(unwanted), 0, error);
        continueAfter(error, tcp::socket::wait_read, &Farewell::drain);
    }

    void continueAfter(const error_code& error, tcp::socket::wait_type wait,
                       void (Farewell::*step)()) {
        if (error && error != boost::asio::error::would_block) return end();
        socket_.async_wait(wait, [self = shared_from_this(), step](const error_code& failure) {
            if (!failure) (self.get()->*step)();
        });
    }

    void limitTime() {
        timer_.expires_after(PATIENCE);
        timer_.async_wait([self = shared_from_this(), sent = sent_](const error_code& error) {
            if (error) return;
            // Draining doesn't change sent_. If the last byte goes out at second 3, the check at 5
            // grants another period and the one at 10 closes.
            if (self->sent_ == sent) return self->end();
            self->limitTime();
        });
    }

    void end() {
        // Otherwise the timer's handler would keep the object for the rest of its period.
        timer_.cancel();
        error_code ignored;
        socket_.close(ignored);
    }

    tcp::socket socket_;
    boost::asio::steady_timer timer_;
    Bytes rest_;
    std::size_t sent_ = 0;
};

}  // namespace

void sayFarewell(tcp::socket socket, Bytes rest) {
    std::make_shared<Farewell>(std::move(socket), std::move(rest))->start();
}

}  // namespace platform
