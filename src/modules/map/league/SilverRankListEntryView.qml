import QtQuick

RankListEntryView { medal: medals[2] }
