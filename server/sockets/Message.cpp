/*
 * Turns what a client sent into text and fields, and a message for a client into a frame. The
 * first step of reading that fails decides the error.
 */
#include "server/sockets/Message.h"

#include "platform/data/Json.h"
#include "wire/MessageCodec.h"

namespace server {

platform::Result<Message> readMessage(platform::BytesView payload, std::size_t longest) {
    auto text = quill::decodeClientMessage(payload, longest);
    if (!text) return text.error();
    auto message = platform::parseJson(*text, longest);
    if (!message) return message.error();
    if (!message->is_object()) return platform::Error{"JSON that is no object"};
    return Message{std::move(*text), quill::Received(std::move(message->get_object()))};
}

platform::Bytes writeMessage(std::string_view route, json::object message) {
    // Replaces a "route" that the message may already have.
    message["route"] = route;
    return quill::encodeFrame(quill::encodeServerMessage(platform::writeJson(message)));
}

}  // namespace server
