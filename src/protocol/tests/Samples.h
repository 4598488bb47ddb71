#pragma once

#include "protocol/Schema.h"

#include <random>

namespace Palvo::inline Communication {

// Fills messages of any kind with plausible values in every field, the same ones for the same seed.
class Samples {
public:
    // How many elements the lists and maps of a message have, and those of the records inside it.
    Samples(size_t outerCount, size_t innerCount) : _outerCount(outerCount), _innerCount(innerCount) {}

    void Fill(const MessageSchema& message, void* object);

    template <class Message> Message Make() {
        Message message;
        Fill(Message::Schema, &message);
        return message;
    }

private:
    template <class T> T Value();
    void FillField(const ValueType& type, void* field);

    size_t _outerCount, _innerCount;
    int _depth = 0;
    std::mt19937 _random{20200229};
};

} // namespace Palvo::inline Communication
