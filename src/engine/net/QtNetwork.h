#pragma once

#include "engine/contracts/INetwork.h"

#include <QObject>

namespace Palvo {

class QtNetwork final : public INetwork {
public:
    Promise<std::vector<std::string>> LookUpHost(const std::string& name) override;
    std::unique_ptr<IDatagramSocket> OpenDatagramSocket(const std::string& address, uint16_t port) override;

private:
    QObject _lookUps; // their answers end with it
};

} // namespace Palvo
