#include "server/content/Versions.h"

#include <fmt/format.h>
#include <spdlog/spdlog.h>

#include <algorithm>

#include "platform/data/Json.h"
#include "platform/files/Files.h"
#include "rules/state/content/Content.h"
#include "server/api/Api.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"
#include "wire/HttpCodec.h"
#include "wire/messages/Api.h"
#include "wire/messages/Session.h"

namespace server {

namespace {

/// What a kept version says.
json::object tablesOf(const std::string& id, platform::BytesView reply) {
    auto whole = platform::parseJson(quill::decodeReply(reply));
    const bool isReadable = whole && platform::member(*whole, "response").is_object();
    if (!isReadable) throw NoContent("there is no content " + id);
    return std::move(whole->get_object().at("response").get_object());
}

}  // namespace

Versions::Versions(const Machine& machine, Database& database, Workers& workers, Api& api,
                   Sockets& sockets)
    : machine_(machine), database_(database), workers_(workers) {
    // A version is kept as the reply to whoever asks for it: packed once, sent often.
    database_.run(
        "CREATE TABLE IF NOT EXISTS versions (number INTEGER PRIMARY KEY, id TEXT UNIQUE NOT NULL, "
        "reply BLOB NOT NULL)");
    takePacked();
    sockets.answer<wire::GetLatestContent>([this](Peer&) { return wire::LatestContent{newest_}; });
    api.add(wire::Api::CONTENT, Access::ANYONE, this, &Versions::getVersion);
    api.add(wire::Api::CONTENT_LANGUAGE, Access::ANYONE, this, &Versions::getLanguage);
}

void Versions::takePacked() {
    const auto text = machine_.packaged.read("versions/index.json");
    auto index = platform::parseJson(text.valueOr("[]"));
    if (index && index->is_array()) {
        json::array& ids = index->get_array();
        // The newest stands first, and is the last that we take.
        std::ranges::reverse(ids);
        for (const json::value& id : ids) {
            if (id.is_string() && take(std::string(id.get_string()))) newest_ = id.get_string();
        }
    }
    const auto last = database_.row("SELECT id FROM versions ORDER BY number DESC");
    if (newest_.empty() && last) newest_ = last->text(0);
    if (newest_.empty()) throw NoContent("there is no content; the content tool makes it");
    machine_.log.info("the newest content is {}", newest_);
}

bool Versions::isKept(const std::string& id) const {
    try {
        return !tablesOf(id, find(id)).empty();
    } catch (const NoContent&) {
        return false;
    }
}

bool Versions::take(const std::string& id) {
    if (isKept(id)) return true;
    const auto text = machine_.packaged.read(fmt::format("versions/{}.json", id));
    auto version = platform::parseJson(text.valueOr(""));
    const auto* buildings = version ? platform::member(*version, "Building").if_array() : nullptr;
    // Clients refuse a version without castles.
    if (!buildings || buildings->empty()) {
        machine_.log.error("content {} is damaged", id);
        return false;
    }
    json::object& tables = version->get_object();
    tables["version"] = id;
    const auto reply = makeReply(std::move(tables));
    database_.run(
        "INSERT INTO versions (id, reply) VALUES (?, ?) "
        "ON CONFLICT (id) DO UPDATE SET reply = excluded.reply",
        {id, Blob{reply}});
    return true;
}

platform::Bytes Versions::find(std::string_view id) const {
    const auto row = database_.row("SELECT reply FROM versions WHERE id = ?", {id});
    return row ? row->text(0) : platform::Bytes();
}

std::shared_ptr<const quill::Content> Versions::content(const std::string& id) {
    auto& content = contents_[id];
    if (content) return content;
    return content = std::make_shared<quill::Content>(
               std::make_shared<const json::object>(tablesOf(id, find(id))));
}

void Versions::getVersion(const Call& call) {
    platform::Bytes reply = find(call->read<wire::ContentWish>().version);
    if (reply.empty()) return call->answer(nullptr);
    call->answerReady(std::move(reply));
}

void Versions::getLanguage(const Call& call) {
    const std::string id = call->read<wire::ContentWish>().version;
    const auto known = languages_.find(id);
    if (known != languages_.end()) return call->answerReady(known->second);
    const platform::Bytes version = find(id);
    if (version.empty()) return call->answer(nullptr);
    const auto pickTexts = [id, version] {
        const json::object tables = tablesOf(id, version);
        // Each version holds its texts in every language.
        return makeReply(wire::write(wire::read<wire::ContentTexts>(tables)));
    };
    call->afterwards(workers_, pickTexts, [this, call, id](const platform::Bytes& reply) {
        languages_[id] = reply;
        call->answerReady(reply);
    });
}

}  // namespace server
